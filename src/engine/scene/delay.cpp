#include "engine/scene/delay.h"

#include <algorithm>
#include <vector>

#include "engine/scene/runtime.h"
#include "engine/scene/time.h"

namespace Engine {
namespace {

class Delays : public Object {
public:
    Delays() { Runtime::Current().At(FrameStage::Input).Attach(Bind<&Delays::GiveDue>(this)); }

    Task<> Add(float seconds) {
        _waiting.push_back({Time::RealNow() + seconds, {}});
        return _waiting.back().End.Result();
    }

private:
    struct Waiting {
        double DueTime;
        Completion<> End;
    };

    void GiveDue() {
        const auto due = std::stable_partition(
            _waiting.begin(), _waiting.end(),
            [now = Time::RealNow()](const auto& w) { return w.DueTime > now && !w.End.IsCancelled(); });
        const std::vector<Waiting> over(due, _waiting.end());
        _waiting.erase(due, _waiting.end());
        for (const Waiting& waiting : over) waiting.End.Give();
    }

    std::vector<Waiting> _waiting;
};

}    // namespace

Task<> Delay(float seconds) { return Runtime::Current().Part<Delays>().Add(seconds); }

}    // namespace Engine
