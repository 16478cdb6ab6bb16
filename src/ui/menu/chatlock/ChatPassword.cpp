/*
 * Keeps the chat password in the preferences as a salted PBKDF2 hash. Set draws a new salt and
 * stores mark, salt and hash as one string. Matches takes the salt back out of that string, hashes
 * the given password with it and compares the whole strings.
 */
#include "ui/menu/chatlock/ChatPassword.h"

#include <fmt/format.h>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <array>

#include "frame/settings/PrefsManager.h"

namespace Vantor::Cubora {

namespace {

// Stored as this, the salt, "$" and the hash; both in hexadecimal digits.
constexpr std::string_view HashMark = "pbkdf2-sha256$200000$";
// The same number stands in HashMark. It is not read back from there, so another value here would
// stop the hashes already stored from matching.
constexpr int HashRounds = 200'000;
constexpr size_t SaltBytes = 16, HashBytes = 32;

// The salt comes as its 32 hexadecimal digits, and these characters are what is hashed, not the 16
// bytes behind them.
std::string StoredForm(const std::string& password, const std::string& salt) {
    std::array<uint8_t, HashBytes> hash;
    if (!PKCS5_PBKDF2_HMAC(password.data(), int(password.size()), reinterpret_cast<const uint8_t*>(salt.data()),
                           int(salt.size()), HashRounds, EVP_sha256(), hash.size(), hash.data()))
        throw std::runtime_error("The password can't be hashed.");
    return fmt::format("{}{}${:02x}", HashMark, salt, fmt::join(hash, ""));
}

}  // namespace

bool ChatPassword::IsSet() {
    return !PrefsManager::I().ChatPassword.Get().empty();
}

void ChatPassword::Set(const std::string& password) {
    std::array<uint8_t, SaltBytes> salt;
    if (RAND_bytes(salt.data(), salt.size()) != 1) throw std::runtime_error("There are no random numbers for a salt.");
    PrefsManager::I().ChatPassword.Set(StoredForm(password, fmt::format("{:02x}", fmt::join(salt, ""))));
}

void ChatPassword::Delete() {
    PrefsManager::I().ChatPassword.Delete();
}

bool ChatPassword::Matches(const std::string& password) {
    const std::string stored = PrefsManager::I().ChatPassword.Get();
    const std::string given =
        stored.starts_with(HashMark) ? StoredForm(password, stored.substr(HashMark.size(), 2 * SaltBytes)) : password;
    // CRYPTO_memcmp reads the same length from both, so the sizes must be equal first. Its time
    // doesn't depend on where they differ.
    return !stored.empty() && given.size() == stored.size() &&
           !CRYPTO_memcmp(given.data(), stored.data(), given.size());
}

}  // namespace Vantor::Cubora
