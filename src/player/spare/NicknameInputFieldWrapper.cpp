/*
 * Fills the field from the user data, follows later changes of the nickname, and checks what was
 * typed once editing ends.
 */
#include "player/spare/NicknameInputFieldWrapper.h"

#include <algorithm>
#include "engine/text/RichText.h"
#include "network/webapi/UserData.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(NicknameInputFieldWrapper);

void NicknameInputFieldWrapper::OnCreate() {
    // Surrogates are the halves of characters beyond 16 bits, such as most emoji; the filter
    // answers zero for them.
    InputField()->AddFilter(
        [](const std::string&, int, char32_t added) { return Engine::IsSurrogate(added) ? U'\0' : added; });
    InputField()->endEdit.Add(this, &NicknameInputFieldWrapper::OnEndEdit);
    UserData::Instance().OnNickNameChange.Add(this, &NicknameInputFieldWrapper::SetNicknameText);
    SetNicknameText(UserData::Instance().NickName());
}

void NicknameInputFieldWrapper::SetNicknameText(const std::string& value) {
    _oldText = value;
    InputField()->SetText(_oldText);
}

void NicknameInputFieldWrapper::OnEndEdit(const std::string& text) {
    const std::u16string units = Engine::ToUtf16(text).substr(0, MaxLength);
    // Empty text counts as blank too, since nothing is found in it, and the last nickname comes
    // back.
    const bool blank = units.find_first_not_of(u" \t\r\n\u00A0\u3000") == std::u16string::npos;
    SetNicknameText(blank ? _oldText : Engine::ToUtf8(units));
}

}  // namespace Vantor::Cubora
