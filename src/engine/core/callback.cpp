#include "engine/core/callback.h"

#include <string_view>

#include "engine/core/log.h"
#include "engine/core/type_name.h"

namespace Engine {

std::string DescribeCallback(const Object* target, const char* methodText) {
    // The compiler's text ends in "[with auto Method = &Game::Lane::Reset]".
    std::string_view method = methodText;
    const std::size_t start = method.rfind("::");
    method = start == std::string_view::npos ? "lambda" : method.substr(start + 2, method.size() - start - 3);

    return (target ? TypeName(typeid(*target)) + "." : std::string()) + std::string(method);
}

void ReportLostTarget(const std::string& callback) {
    LogInfo("events", callback, " lost its target; the subscription has ended");
}

}    // namespace Engine
