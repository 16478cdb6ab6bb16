/*
 * Keeps the text of a sign and puts it on a pooled view. Init and ChangeText store the trimmed
 * text and ask for a showing; ShowView then breaks long runs and places the view, and HideView
 * gives it back to the pool. The text has its own lock, as it may be read and written from
 * different threads.
 */
#include "tileentities/Sign.h"

#include "common/Utils.h"
#include "engine/text/RichText.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "tileentities/SignGO.h"

namespace Vantor::Cubora {

namespace {

// From the middle of the cell: upwards, and towards the reader.
constexpr float WALL_SIGN_Y_OFFSET = 0.1f, WALL_SIGN_XZ_OFFSET = -0.399f;
constexpr float STANDING_SIGN_Y_OFFSET = 0.2f, STANDING_SIGN_XZ_OFFSET = 0.051f;
constexpr size_t LongestRunOnSign = 10;

constexpr bool IsSeparator(char16_t unit) {
    return (unit >= 0x2000 && unit <= 0x200A) ||
           std::u16string_view(u" \u00A0\u1680\u2028\u2029\u202F\u205F\u3000").find(unit) != std::u16string_view::npos;
}

constexpr bool EndsSurrogatePair(char16_t unit) {
    return unit >= 0xDC00 && unit <= 0xDFFF;
}

}  // namespace

Sign::Sign() = default;
Sign::~Sign() = default;

Sign::Sign(IServiceLocator& container, Vector3i worldPos, const BlockData& cell)
    : ShownTileEntity(container, worldPos, cell), _id(cell.InnerItemId()) {}

void Sign::UpdateData(const BlockData& cell) {
    _id = cell.InnerItemId();
    ShownTileEntity::UpdateData(cell);
}

std::string Sign::FormatText(const std::string& text) {
    std::u16string lines;
    size_t run = 0;
    for (char16_t unit : Engine::ToUtf16(text)) {
        if (IsSeparator(unit)) run = 0;
        // Twelve letters become ten, a line break and two. A break never falls inside a surrogate
        // pair: it waits for the unit after it.
        if (run >= LongestRunOnSign && !EndsSurrogatePair(unit)) {
            lines += u'\n';
            run = 0;
        }
        lines += unit;
        run++;
    }
    return Engine::ToUtf8(lines);
}

std::string Sign::Text() const {
    std::lock_guard lock(_textLock);
    return _text;
}

void Sign::Init(const std::string& text) {
    // The exchange lets just one caller through, even when two threads come at once.
    if (!_inited.exchange(true)) ChangeText(text);
}

void Sign::ChangeText(const std::string& text) {
    {
        // The lock ends before Show, because ShowView reads Text, which takes the same mutex, and
        // that one isn't recursive.
        std::lock_guard lock(_textLock);
        _text = Orbweave::Utils::Trim(text);
    }
    Show(Priority::MainThreadLow);
}

Engine::Vector3 Sign::GetPositionOffset() const {
    // Directions past West in the enum leave the text in the middle of the cell.
    if (Face > Direction::West) return {};
    const bool hangs = _id == ItemId::Wall_Sign;
    return Utils::ToV3(Face) * (hangs ? WALL_SIGN_XZ_OFFSET : STANDING_SIGN_XZ_OFFSET) +
           Engine::Vector3::Up * (hangs ? WALL_SIGN_Y_OFFSET : STANDING_SIGN_Y_OFFSET);
}

void Sign::ShowView() {
    _signGo = Container->PoolManager()->GetSignGO();
    _signGo->Show(FormatText(Text()), Utils::ToV3(WorldPos()) + GetPositionOffset(), Face);
}

void Sign::HideView() {
    if (const auto view = std::exchange(_signGo, nullptr)) Container->PoolManager()->Put(view.Get());
}

}  // namespace Vantor::Cubora
