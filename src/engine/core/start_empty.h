#pragma once

namespace Engine {

/// Texts, lists and maps of a new record are absent. Its constructor names those that start empty instead.
template <class... Members>
void StartEmpty(Members&... members) {
    (members.Edit(), ...);
}

}    // namespace Engine

using Engine::StartEmpty;
