#pragma once

#include <vector>

#include "engine/core/event.h"
#include "match_rules/records/replay_turn_data.h"

namespace Replayer {

using Shared::Messages::Models::ReplayCommand;
using CommandSended = Event<const Ref<ReplayCommand>&>;

/// Says what the player does to a throw. An Object carries this beside its own base.
class IReplayCommandSender {
public:
    CommandSended OnCommandSended;

protected:
    ~IReplayCommandSender() = default;
};

/// Obeys commands of its own source, so that a recorded turn plays like a live one.
class IReplayCommandReceiver {
public:
    virtual void ApplyCommand(const Ref<ReplayCommand>& command) = 0;

protected:
    ~IReplayCommandReceiver() = default;
};

/// Carries each command of its senders to all receivers, within the sender's call. On the local player's
/// turn the controls send and the recorder receives; on a recorded turn its player sends to the controls.
class ReplayCommandProvider : public Object {
public:
    template <class Sender>
    void AddSender(const Ref<Sender>& sender) {
        AddSender(sender.Raw(), *sender);
    }
    template <class Sender>
    void RemoveSender(const Ref<Sender>& sender) {
        RemoveSender(sender.Raw());
    }
    template <class Receiver>
    void AddReceiver(const Ref<Receiver>& receiver) {
        _receivers.Attach(Bind<&IReplayCommandReceiver::ApplyCommand>(receiver.Raw()));
    }
    template <class Receiver>
    void RemoveReceiver(const Ref<Receiver>& receiver) {
        _receivers.Detach(Bind<&IReplayCommandReceiver::ApplyCommand>(receiver.Raw()));
    }
    void Clear();

private:
    struct Sender {
        Handle<Object> Owner;
        IReplayCommandSender* Commands;    // lives as long as its owner
    };

    void AddSender(Object* owner, IReplayCommandSender& commands);
    void RemoveSender(Object* owner);
    void Forward(const Ref<ReplayCommand>& command) { _receivers.Raise(command); }

    std::vector<Sender> _senders;
    CommandSended _receivers;
};

}    // namespace Replayer
