#include "engine/core/event.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace {

struct Listener : Object {
    std::vector<int>* Heard;
    Event<int>* Source;

    Listener(std::vector<int>& heard, Event<int>& source) : Heard(&heard), Source(&source) {}

    void Hear(int value) { Heard->push_back(value); }
    void HearOnce(int value) {
        Heard->push_back(value);
        Source->Detach(Bind<&Listener::HearOnce>(this));
    }
    void Vanish(int) { Self = nullptr; }

    Ref<Listener> Self;
};

TEST(Event, RunsTheListAsItStoodWhenTheRaiseBegan) {
    std::vector<int> heard;
    Event<int> event;
    auto listener = Make<Listener>(heard, event);

    event.Attach(Bind<&Listener::HearOnce>(listener));
    event.Attach(Bind<&Listener::Hear>(listener));
    event.Attach(Bind<&Listener::Hear>(listener));    // replaces the equal one
    event.Raise(1);
    event.Raise(2);

    EXPECT_EQ(heard, (std::vector{1, 1, 2}));
}

TEST(Event, ASubscriptionEndsWithItsTarget) {
    std::vector<int> heard;
    Event<int> event;
    auto listener = Make<Listener>(heard, event);
    event.Append(Bind<&Listener::Vanish>(listener));
    event.Append(Bind<&Listener::Hear>(listener));

    Listener* raw = listener.Get();
    raw->Self = listener;
    listener = nullptr;    // now it holds itself, until its own handler lets go

    event.Raise(1);
    event.Raise(2);
    EXPECT_TRUE(heard.empty());
    EXPECT_EQ(event.Count(), 0u);

    // Also from an event that many come to and that is never raised.
    for (int i = 0; i < 9; ++i) event.Append(Bind<&Listener::Hear>(Make<Listener>(heard, event)));
    EXPECT_EQ(event.Count(), 1u);
    EXPECT_FALSE(event.HasHandlers());
}

TEST(Event, MayGoWithItsOwnerWhileItIsRaised) {
    struct Window : Object {
        Event<> Closed;
    };
    int calls = 0;
    auto window = Make<Window>();
    window->Closed.Append(Bind([&] { window = nullptr; }));
    window->Closed.Append(Bind(window.Get(), [&] { ++calls; }));    // its target is gone by now
    window->Closed.Append(Bind([&] { ++calls; }));
    window->Closed.Raise();
    EXPECT_EQ(calls, 1);
}

TEST(Event, WhatGoesWithASubscriptionMayTakeAwayItsOwn) {
    struct Window : Object {
        explicit Window(Event<>& source) : Source(&source) { Source->Append(Bind<&Window::Hear>(this)); }
        ~Window() override { Source->Detach(Bind<&Window::Hear>(this)); }
        void Hear() {}
        Event<>* Source;
    };
    Event<> event;
    Ref<Object> opener = Make<Object>();
    event.Append(Bind(opener.Get(), [window = Make<Window>(event)] {}));
    opener = nullptr;
    int calls = 0;
    event.Append(Bind([&] { ++calls; }));
    event.Raise();
    EXPECT_EQ(event.Count(), 1u);
    EXPECT_EQ(calls, 1);
}

TEST(Event, ReachesATargetThatIsJustEnding) {
    struct Window : Object {
        explicit Window(int& farewells) : Farewells(&farewells) { Closed.Append(Bind<&Window::SayFarewell>(this)); }
        ~Window() override { Closed.Raise(); }
        void SayFarewell() { ++*Farewells; }
        Event<> Closed;
        int* Farewells;
    };
    int farewells = 0;
    Make<Window>(farewells);
    EXPECT_EQ(farewells, 1);    // and it ended once only
}

TEST(Callback, MayBeReplacedWhileItRuns) {
    std::string said;
    Callback<> next;
    next = Bind([&next, &said, word = std::string("a word too long to lie in the callback itself")] {
        next = {};
        said = word;
    });
    next();
    EXPECT_EQ(said, "a word too long to lie in the callback itself");
    EXPECT_FALSE(next);
}

TEST(Callback, ComparesByTargetAndFunctionAndNamesThem) {
    std::vector<int> heard;
    Event<int> event;
    auto a = Make<Listener>(heard, event), b = Make<Listener>(heard, event);

    EXPECT_EQ(Bind<&Listener::Hear>(a), Bind<&Listener::Hear>(a));
    EXPECT_FALSE(Bind<&Listener::Hear>(a) == Bind<&Listener::Hear>(b));
    EXPECT_FALSE(Bind<&Listener::Hear>(a) == Bind<&Listener::HearOnce>(a));
    EXPECT_TRUE(Bind<&Listener::Hear>(a).Describe().ends_with("Listener.Hear")) << Bind<&Listener::Hear>(a).Describe();

    const auto lambda = Bind(a.Get(), [&heard](int value) { heard.push_back(value * 2); });
    event.Append(lambda);
    event.Raise(4);
    event.Detach(lambda);
    event.Raise(5);
    EXPECT_EQ(heard, std::vector{8});
}

}    // namespace
