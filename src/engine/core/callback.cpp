#include "engine/core/callback.h"

#include <string_view>

#include "engine/core/log.h"
#include "engine/core/type_name.h"

namespace Engine {

AnyCallback::AnyCallback() = default;
AnyCallback::AnyCallback(const AnyCallback&) = default;
AnyCallback::AnyCallback(AnyCallback&&) noexcept = default;
AnyCallback& AnyCallback::operator=(const AnyCallback&) = default;
AnyCallback& AnyCallback::operator=(AnyCallback&&) noexcept = default;
AnyCallback::~AnyCallback() = default;

std::string AnyCallback::Describe() const {
    // The compiler's text ends in "[with auto Method = &Game::Lane::Reset]".
    std::string_view method = _methodText;
    const std::size_t start = method.rfind("::");
    method = start == std::string_view::npos ? "lambda" : method.substr(start + 2, method.size() - start - 3);

    const Object* target = _target.Get();
    return (target ? TypeName(typeid(*target)) + "." : std::string()) + std::string(method);
}

void AnyCallback::ReportLoss() const { LogInfo("events", Describe(), " lost its target; the subscription has ended"); }

AnyCallback::Callee AnyCallback::Hold() const {
    if (!_invoke || IsLost()) return {};
    return {_target.Lock(), _lambda, true};
}

}    // namespace Engine
