#pragma once

#include "foundation/state/bind_type.h"

/// What somebody hears for a while: all of it ends together, without a list of what to take away. An equal handler
/// of the same source is replaced.
class Subscriptions {
public:
    /// To an event, an observable value, which calls the handler at once, or the good answers of a message hub.
    template <class Source, class Handler>
    void Listen(Source& source, const Handler& handler) {
        const Handler during = handler.During(Span());
        if constexpr (requires { source.Attach(during); }) {
            source.Attach(during);
        } else if constexpr (requires { source.Bind(during); }) {
            source.Detach(during);
            source.Bind(during);
        } else {
            source.RegisterSuccessHandler(during);
        }
    }
    /// To all answers: the handler looks at their Error first.
    template <class Hub, class Handler>
    void ListenWithErrors(Hub& hub, const Handler& handler) {
        hub.RegisterHandler(handler.During(Span()));
    }

    void End() { _span = nullptr; }
    bool HaveEnded() const { return !_span; }

private:
    Object& Span() {
        if (!_span) _span = Make<Object>();
        return *_span;
    }

    Ref<Object> _span;
};
