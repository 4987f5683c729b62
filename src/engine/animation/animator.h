#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/core/event.h"
#include "engine/scene/component.h"

namespace Engine {

class Animator;

/// One state of an animator as it stands at a moment.
struct AnimatorMoment {
    std::string State;
    int Layer = 0;
    float Seconds = 0;    // its length
    float Share = 0;      // of its length that has passed; runs on past 1, and below 0 when played backwards

    bool IsThere() const { return !State.empty(); }
};

/// Is told when its state is entered and left. Each animator makes its own.
class StateBehaviour : public Object {
public:
    virtual void OnStateEntered(Animator&, const AnimatorMoment&) {}
    virtual void OnStateLeft(Animator&, const AnimatorMoment&) {}
};

struct AnimatorState {
    std::string Name;
    float Seconds = 0;          // the game waits for these lengths, so they count without a window too
    Ref<AnimationClip> Clip;    // what it looks like; none: nothing moves
    int Layer = 0;
    std::string SpeedParameter;    // a number that its speed is multiplied by
    std::function<Ref<StateBehaviour>()> MakeBehaviour;
};

/// The states of an animator and the ways between them. The first state of a layer is where it begins.
/// Shared by all animators that use it.
class AnimatorTable final : public Object {
public:
    explicit AnimatorTable(std::vector<AnimatorState> states) : _states(std::move(states)) {}

    // Ways are tried in the order added. An empty `from` stands for every state of the layer.
    AnimatorTable& OnTrigger(std::string trigger, std::string to, std::string from = "");
    AnimatorTable& OnValue(std::string parameter, int value, std::string to, std::string from = "");    // 1 is true
    AnimatorTable& AtEnd(std::string from, std::string to);

private:
    friend class Animator;
    struct Way {
        enum class Kind { Trigger, Value, End };
        Kind When;
        std::string Parameter;
        int Value;
        std::string From, To;
    };
    const AnimatorState* Find(std::string_view name) const;
    bool Knows(std::string_view parameter) const;

    std::vector<AnimatorState> _states;
    std::vector<Way> _ways;
};

/// Goes through the states of its table as the game sets triggers and values. It begins anew when its
/// object was inactive; switched off by itself it keeps its state. Values always stay.
class Animator : public Component {
public:
    Ref<AnimatorTable> Table() const { return _table; }
    void SetTable(Ref<AnimatorTable> table);

    Event<const AnimatorMoment&> StateEntered;
    Event<const AnimatorMoment&> StateLeft;

    /// Takes effect in this frame's animation stage, or waits until a way for it opens.
    void SetTrigger(std::string_view name);
    void ResetTrigger(std::string_view name) { SetValue(name, 0); }
    void SetBool(std::string_view name, bool value) { SetValue(name, value ? 1 : 0); }
    void SetInt(std::string_view name, int value) { SetValue(name, static_cast<float>(value)); }
    void SetFloat(std::string_view name, float value) { SetValue(name, value); }
    float Value(std::string_view name) const;

    /// The state as it stands now; without a name when there is none.
    AnimatorMoment Current(int layer = 0) const;
    /// Goes there at once, to a share of the state's length.
    void Play(std::string_view state, float share = 0);
    void PlayCurrentAgain(int layer, float share);
    void Restart();
    /// Takes ways that are open and shows the look after so much time; 0 shows it as it is.
    void Advance(float seconds);

    void OnActivated() override;
    void OnDeactivated() override;

private:
    struct Layer {
        const AnimatorState* State = nullptr;
        float Time = 0;
        std::map<const AnimatorState*, Ref<StateBehaviour>> Behaviours;
    };

    void AdvanceByFrame();
    void SetValue(std::string_view name, float value);
    const AnimatorState* TakeWay(const Layer& layer);
    void Enter(int layer, const AnimatorState& state, float share);
    void Tell(int layer, bool isEntered);
    void Show(const Layer& layer);

    Ref<AnimatorTable> _table;
    std::vector<Layer> _layers;
    std::map<std::string, float, std::less<>> _values;    // triggers are 1 until taken
};

}    // namespace Engine

using Engine::Animator;
using Engine::AnimatorMoment;
using Engine::AnimatorState;
using Engine::AnimatorTable;
using Engine::StateBehaviour;
