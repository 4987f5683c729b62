/*
 * Passes commands on: a sender's event calls Forward, which raises the receivers' event at once,
 * with no queue between. Senders are told apart by their owner.
 */
#include "gameplay/replay/replay_command_provider.h"

#include <algorithm>

namespace Replayer {

void ReplayCommandProvider::AddSender(Object* owner, IReplayCommandSender& commands) {
    commands.OnCommandSended.Attach(Bind<&ReplayCommandProvider::Forward>(this));
    std::erase_if(_senders, [&](const Sender& sender) { return sender.Owner == owner; });
    _senders.push_back({owner, &commands});
}

void ReplayCommandProvider::RemoveSender(Object* owner) {
    const auto found =
        std::find_if(_senders.begin(), _senders.end(), [&](const Sender& sender) { return sender.Owner == owner; });
    if (found == _senders.end()) return;
    found->Commands->OnCommandSended.Detach(Bind<&ReplayCommandProvider::Forward>(this));
    _senders.erase(found);
}

void ReplayCommandProvider::Clear() {
    for (const Sender& sender : _senders) {
        // Commands is a plain pointer that dies with its owner, so the owner is asked before it is
        // used.
        if (sender.Owner) sender.Commands->OnCommandSended.Detach(Bind<&ReplayCommandProvider::Forward>(this));
    }
    _senders.clear();
    _receivers.Clear();
}

}    // namespace Replayer
