/*
 * Keeps one maker function per state name and, on request, gives a state machine a fresh state
 * from each of them.
 */
#include "core_loop/states/core_loop_state.h"

#include <map>

#include "core_loop/states/core_loop_state_machine.h"

namespace Client::CoreLoop {
namespace {

// A function static, so the map exists even when a RegisterState object in another source file is
// constructed first.
std::map<CoreLoopState, MakeState>& Classes() {
    static std::map<CoreLoopState, MakeState> classes;
    return classes;
}

}    // namespace

const Ref<Client::Services>& MonoState::Services() const { return _context->Services(); }
bool MonoState::IsCurrent() const { return _context && _context->CurrentState() == this; }

void AddStateClass(CoreLoopState name, MakeState make) { Classes()[name] = make; }
bool HasStateClass(CoreLoopState name) { return Classes().contains(name); }

void AddAllStates(CoreLoopStateMachine& machine) {
    for (const auto& [name, make] : Classes()) machine.AddState(name, make(&machine));
}

}    // namespace Client::CoreLoop
