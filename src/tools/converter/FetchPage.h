#pragma once
#include <string>

namespace Vantor::Cubora {

// What stands at a web address; throws what went wrong. Main thread, which goes on with its frames meanwhile.
std::string FetchPage(const std::string& address);

}  // namespace Vantor::Cubora
