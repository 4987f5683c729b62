/*
 * Runs the states of an AnimatorTable in layers, each with its own state and time. In the
 * animation stage Advance moves the time on, TakeWay picks the first open way, Enter changes the
 * state and tells behaviours and listeners, and Show poses the host from the clip. Triggers, bools
 * and numbers lie in one map of floats that all layers read. Whoever is told may set another table
 * or state, so the methods hold the table by a Ref and compare it again afterwards.
 */
#include "engine/animation/animator.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/scene/guard.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"

namespace Engine {

// ---- The table

AnimatorTable& AnimatorTable::OnTrigger(std::string trigger, std::string to, std::string from) {
    _ways.push_back({Way::Kind::Trigger, std::move(trigger), 1, std::move(from), std::move(to)});
    return *this;
}
AnimatorTable& AnimatorTable::OnValue(std::string parameter, int value, std::string to, std::string from) {
    _ways.push_back({Way::Kind::Value, std::move(parameter), value, std::move(from), std::move(to)});
    return *this;
}
AnimatorTable& AnimatorTable::AtEnd(std::string from, std::string to) {
    _ways.push_back({Way::Kind::End, "", 0, std::move(from), std::move(to)});
    return *this;
}

// Layers keep the pointer returned here, so it must not outlive the table, and _states must not
// change once the table is in use.
const AnimatorState* AnimatorTable::Find(std::string_view name) const {
    const auto found = std::find_if(_states.begin(), _states.end(), [name](const auto& s) { return s.Name == name; });
    return found == _states.end() ? nullptr : &*found;
}

bool AnimatorTable::Knows(std::string_view parameter) const {
    return std::any_of(_ways.begin(), _ways.end(), [=](const Way& way) { return way.Parameter == parameter; });
}

// ---- The animator

void Animator::SetTable(Ref<AnimatorTable> table) {
    _table = std::move(table);
    // The layers point into the former table, so they go with it, behaviours included, and
    // StateLeft is not raised. Values stay.
    _layers.clear();
    if (IsLive()) Restart();
}

void Animator::OnActivated() {
    Runtime::Current().At(FrameStage::Animation).Attach(Bind<&Animator::AdvanceByFrame>(this));
    // Only layer 0 is asked: if it still has a state, all layers go on from where they were.
    if (!Current().IsThere()) Restart();
}

void Animator::OnDeactivated() {
    Runtime::Current().At(FrameStage::Animation).Detach(Bind<&Animator::AdvanceByFrame>(this));
    // With the host still active only this component was switched off, so states and waiting
    // triggers are kept.
    if (!_table || Host().IsActive()) return;
    for (Layer& layer : _layers) layer.State = nullptr;
    for (const auto& way : _table->_ways)    // a trigger that nobody took must not open a way much later
        if (way.When == AnimatorTable::Way::Kind::Trigger) _values.erase(way.Parameter);
}

void Animator::Restart() {
    if (!_table) return;
    const Ref<AnimatorTable> table = _table;    // whoever is told may set another one
    for (const AnimatorState& state : table->_states) {
        if (state.Layer >= static_cast<int>(_layers.size())) _layers.resize(state.Layer + 1);
        // Emptied first, so that the loop below enters just the first state listed for each layer.
        // Nobody is told that the old states were left.
        _layers[state.Layer].State = nullptr;
    }
    // A listener told by Enter may set another table or play a state in a layer not yet begun;
    // both are looked at before each entry.
    for (const AnimatorState& state : table->_states)
        if (_table == table && !_layers[state.Layer].State) Enter(state.Layer, state, 0);
}

void Animator::SetTrigger(std::string_view name) {
    if (_table && !_table->Knows(name))
        LogWarning("animation", Host().Name(), " has no way for the trigger ", name, "; nothing happens");
    SetValue(name, 1);
}

void Animator::SetValue(std::string_view name, float value) {
    const auto known = _values.find(name);
    if (known != _values.end())
        known->second = value;
    else
        _values.emplace(name, value);
}

float Animator::Value(std::string_view name) const {
    const auto known = _values.find(name);
    return known == _values.end() ? 0 : known->second;
}

AnimatorMoment Animator::Current(int layer) const {
    if (layer < 0 || layer >= static_cast<int>(_layers.size()) || !_layers[layer].State) return {};
    const auto& [state, time, behaviours] = _layers[layer];
    // A state without length counts as finished, which also avoids dividing by zero.
    return {state->Name, layer, state->Seconds, state->Seconds > 0 ? time / state->Seconds : 1};
}

void Animator::Play(std::string_view name, float share) {
    const AnimatorState* state = _table ? _table->Find(name) : nullptr;
    if (!state) return LogWarning("animation", Host().Name(), " has no state ", name);
    if (state->Layer >= static_cast<int>(_layers.size())) _layers.resize(state->Layer + 1);
    Enter(state->Layer, *state, share);
}

// Moves only the time and tells nobody, whereas Play leaves and enters even the state that is
// already there.
void Animator::PlayCurrentAgain(int layer, float share) {
    if (layer < 0 || layer >= static_cast<int>(_layers.size()) || !_layers[layer].State) return;
    _layers[layer].Time = share * _layers[layer].State->Seconds;
}

void Animator::AdvanceByFrame() {
    Guard(*this, "Advance", [this] { Advance(Time::FrameSeconds()); });
}

void Animator::Advance(float seconds) {
    const Ref<AnimatorTable> table = _table;
    // Layers are reached by index because a listener may resize them, and the table is compared
    // because a new one replaces them.
    for (std::size_t i = 0; i < _layers.size() && _table == table; ++i) {
        if (!_layers[i].State) continue;
        const std::string& speed = _layers[i].State->SpeedParameter;
        // A speed parameter that was never set reads as 0 and holds the state still; a negative
        // one plays it backwards.
        _layers[i].Time += seconds * (speed.empty() ? 1 : Value(speed));
        // At most one way is taken per layer and call, and time past the end is dropped: a state
        // of 1 second left at 1.2 starts the next at 0, not 0.2.
        if (const AnimatorState* next = TakeWay(_layers[i])) Enter(static_cast<int>(i), *next, 0);
        if (_table == table) Show(_layers[i]);
    }
}

const AnimatorState* Animator::TakeWay(const Layer& layer) {
    using Kind = AnimatorTable::Way::Kind;
    for (const auto& way : _table->_ways) {
        if (!way.From.empty() && way.From != layer.State->Name) continue;
        const AnimatorState* to = _table->Find(way.To);
        // A way leads only within its layer, so an empty From means the states in the layer of its
        // target.
        if (!to || to->Layer != layer.State->Layer) continue;

        if (way.When == Kind::End && layer.Time >= layer.State->Seconds) return to;
        // Without the check against the present state, a way from every state would enter its
        // target anew each frame while the value holds. Triggers may do so, as they are spent.
        if (way.When == Kind::Value && to != layer.State && Value(way.Parameter) == static_cast<float>(way.Value))
            return to;
        if (way.When == Kind::Trigger && Value(way.Parameter) != 0) {
            // The first layer to take a trigger spends it; later layers no longer see it.
            SetValue(way.Parameter, 0);
            return to;
        }
    }
    return nullptr;
}

void Animator::Enter(int layer, const AnimatorState& state, float share) {
    const Ref<AnimatorTable> table = _table;
    const AnimatorState* before = _layers[layer].State;
    if (before) Tell(layer, false);
    if (_table != table || _layers[layer].State != before) return;    // whoever was told closed it or went elsewhere
    // Set before telling, so that a listener who asks Current() already sees the new state.
    _layers[layer].State = &state;
    _layers[layer].Time = share * state.Seconds;
    Tell(layer, true);
}

void Animator::Tell(int layer, bool isEntered) {
    // State refers into the table, which a listener may replace during the calls below.
    const Ref<AnimatorTable> kept = _table;
    const AnimatorState& state = *_layers[layer].State;
    const AnimatorMoment moment = Current(layer);
    Ref<StateBehaviour>& known = _layers[layer].Behaviours[&state];
    if (!known && state.MakeBehaviour) known = state.MakeBehaviour();
    // A copy, since known refers into a layer that a listener may clear or move while the
    // behaviour is still running.
    const Ref<StateBehaviour> behaviour = known;

    if (isEntered) {
        if (behaviour) behaviour->OnStateEntered(*this, moment);
        StateEntered.Raise(moment);
    } else {
        if (behaviour) behaviour->OnStateLeft(*this, moment);
        StateLeft.Raise(moment);
    }
}

void Animator::Show(const Layer& layer) {
    if (layer.State && layer.State->Clip) layer.State->Clip->Show(Host(), Current(layer.State->Layer).Share);
}

}    // namespace Engine
