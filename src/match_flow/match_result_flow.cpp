#include "match_flow/match_result_flow.h"

namespace UISystem {

MatchResultFlowController::MatchResultFlowController(const Ref<Client::Services>& services,
                                                     const Ref<MetaMenuObjectProvider>& objectProvider)
    : _services(services), _objectProvider(objectProvider) {}
MatchResultFlowController::~MatchResultFlowController() = default;

void MatchResultFlowController::Setup(SceneObject& start, SceneObject& followers, const Callback<>& onEnded) {
    _start = &start;
    _followers = &followers;
    _callback = onEnded;
    if (IsActive()) CheckLastMatchResult();
}
void MatchResultFlowController::OnWindowDidShow() {
    if (_start && _followers) CheckLastMatchResult();
}
void MatchResultFlowController::CheckLastMatchResult() {}

}    // namespace UISystem
