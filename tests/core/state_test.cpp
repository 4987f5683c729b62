#include <gtest/gtest.h>

#include <limits>

#include "foundation/collections/event_system_pool.h"
#include "foundation/state/finite_state_machine.h"
#include "foundation/state/subscriptions.h"
#include "support/log_watch.h"

namespace Bowling {

ENUM(Phase, std::int32_t, Menu, Match, Result)

/// Writes down every call that reaches it.
struct Notebook : Object {
    std::string Text;
    std::string Take() { return std::exchange(Text, ""); }
    void Add(const std::string& line) { Text += line + " "; }
};

struct Watcher : Object {
    explicit Watcher(Notebook* notebook) : Notes(notebook) {}
    Notebook* Notes;
    void OnValue(int value) { Notes->Add(std::to_string(value)); }
    void OnBoth(int value, int before) { Notes->Add(std::to_string(value) + "<" + std::to_string(before)); }
    void OnObject(const Ref<Object>& object) { Notes->Add(object ? "object" : "none"); }
    void OnFloat(float) { Notes->Add("float"); }
};

TEST(BindType, TellsOfEachChange) {
    Notebook notes;
    const Ref<Watcher> watcher = Make<Watcher>(&notes);
    BindType<int> value;
    value.Bind(Bind<&Watcher::OnValue>(watcher));
    value.Bind(Bind<&Watcher::OnBoth>(watcher), true);
    EXPECT_EQ(notes.Take(), "0 ");

    value.Set(5);
    value.Set(5);
    EXPECT_EQ(notes.Take(), "5 5<0 ");
    value.Set(5, true);
    EXPECT_EQ(notes.Take(), "5 5<5 ");

    value.Bind(Bind<&Watcher::OnValue>(watcher), true);    // twice
    value.Detach(Bind<&Watcher::OnValue>(watcher));        // once
    value.Set(6);
    EXPECT_EQ(notes.Take(), "6 6<5 ");
    value.DetachAll();
    value.Set(7);
    EXPECT_EQ(notes.Take(), "7<6 ");
}

TEST(BindType, AChangeWithinAChange) {
    Notebook notes;
    const Ref<Watcher> watcher = Make<Watcher>(&notes);
    BindType<int> value;
    value.Bind(Bind([&](int now) {
                   if (now == 1) value.Set(2);
               }),
               true);
    value.Bind(Bind<&Watcher::OnValue>(watcher), true);
    value.Bind(Bind<&Watcher::OnBoth>(watcher), true);
    value.Set(1);
    EXPECT_EQ(notes.Take(), "2 2<1 1 2<1 ");
}

TEST(BindType, WhatCountsAsAChange) {
    Notebook notes;
    const Ref<Watcher> watcher = Make<Watcher>(&notes);
    BindType<float> number;
    number.Bind(Bind<&Watcher::OnFloat>(watcher), true);
    number.Set(-0.0f);
    EXPECT_EQ(notes.Take(), "");
    for (int i = 0; i < 2; ++i) number.Set(std::numeric_limits<float>::quiet_NaN());
    EXPECT_EQ(notes.Take(), "float ");

    BindType<Ref<Object>> record;
    record.Bind(Bind<&Watcher::OnObject>(watcher), true);
    record.Set(nullptr);    // absent over absent counts
    const Ref<Object> one = Make<Object>();
    for (int i = 0; i < 2; ++i) record.Set(one);
    EXPECT_EQ(notes.Take(), "none object ");
}

TEST(BindType, MayGoWithItsOwnerWhileItTells) {
    struct Wallet : Object {
        BindType<int> Silver;
    };
    auto wallet = Make<Wallet>();
    int calls = 0;
    wallet->Silver.Bind(Bind([&](int) { wallet = nullptr; }), true);
    wallet->Silver.Bind(Bind([&](int, int) { ++calls; }), true);
    wallet->Silver.Set(1);
    EXPECT_FALSE(wallet);
    EXPECT_EQ(calls, 0);
}

TEST(Subscriptions, EndTogetherAndWithoutAWord) {
    const LogWatch log;
    Notebook notes;
    const Ref<Watcher> watcher = Make<Watcher>(&notes);
    Event<int> event;
    BindType<int> value;
    Subscriptions heard;
    for (int i = 0; i < 2; ++i) {    // the second ones replace the first
        heard.Listen(event, Bind<&Watcher::OnValue>(watcher));
        heard.Listen(value, Bind<&Watcher::OnValue>(watcher));
    }
    EXPECT_EQ(notes.Take(), "0 0 ");
    event.Raise(1);
    value.Set(2);
    EXPECT_EQ(notes.Take(), "1 2 ");

    heard.End();
    for (const int number : {3, 4}) {
        event.Raise(number);
        value.Set(number);
    }
    EXPECT_EQ(notes.Take(), "");
    EXPECT_EQ(event.Count(), 0u);
    EXPECT_EQ(log.Count("lost its target"), 0);
}

struct Machine : FiniteStateMachine<Phase> {
    Notebook Notes;
};

struct PhaseState : BaseState<Machine, Phase>, IParametrizedState<int> {
    PhaseState(Machine* machine, std::string name) : BaseState(machine), Name(std::move(name)) {}
    std::string Name;

    void Say(const std::string& what) { _context->Notes.Add(Name + what); }
    void ReInit() override { Say(".ReInit(" + EnumName(StateMachine()->CurrentStateType()) + ")"); }
    void SetParameters(int value) override { Say(".Set" + std::to_string(value)); }
    void OnEnter() override { Say(".OnEnter"); }
    void Execute(float) override { Say(".Execute"); }
    void OnExit() override { Say(".OnExit"); }
};

TEST(FiniteStateMachine, SwitchesInItsFixedOrder) {
    const Ref<Machine> machine = Make<Machine>();
    machine->AddState(Phase::Menu, Make<PhaseState>(machine.Get(), "Menu"));
    machine->AddState(Phase::Match, Make<PhaseState>(machine.Get(), "Match"));
    EXPECT_THROW(machine->AddState(Phase::Match, Make<PhaseState>(machine.Get(), "Other")), Error);
    machine->StateWillChange.Attach(
        Bind([&](Phase from, Phase to) { machine->Notes.Add(EnumName(from) + ">" + EnumName(to)); }));
    machine->StateChanged.Attach(Bind([&](Phase to) { machine->Notes.Add("in" + EnumName(to)); }));

    machine->SetStartState(Phase::Menu);
    EXPECT_EQ(machine->Notes.Take(), "Menu.OnEnter ");
    machine->SwitchState(Phase::Match);
    EXPECT_EQ(machine->Notes.Take(), "Menu.OnExit Menu>Match Match.ReInit(Menu) Match.OnEnter inMatch ");
    machine->SwitchStateWithParameters(Phase::Menu, 7);
    EXPECT_EQ(machine->Notes.Take(), "Match.OnExit Match>Menu Menu.ReInit(Menu) Menu.Set7 Menu.OnEnter inMenu ");

    machine->SwitchState(Phase::Menu);
    EXPECT_EQ(machine->Notes.Take(), "");
    machine->SwitchState(Phase::Menu, true);
    EXPECT_EQ(machine->Notes.Take(), "Menu.OnExit Menu>Menu Menu.ReInit(Menu) Menu.OnEnter inMenu ");

    machine->IsFrozen = true;
    machine->Execute(0.1f);
    EXPECT_EQ(machine->Notes.Take(), "");
}

TEST(FiniteStateMachine, MayGoWhileItSwitches) {
    Ref<Machine> machine = Make<Machine>();
    machine->AddState(Phase::Match, Make<PhaseState>(machine.Get(), "Match"));
    std::string last;
    machine->StateChanged.Attach(Bind([&](Phase to) { last = EnumName(to); }));
    machine->StateWillChange.Attach(Bind([&](Phase, Phase) { machine = nullptr; }));
    machine->SwitchState(Phase::Match);
    EXPECT_FALSE(machine);
    EXPECT_EQ(last, "Match");    // the switch went on to its end
}

TEST(FiniteStateMachine, AStateListensUntilItIsLeft) {
    struct ListeningState : PhaseState {
        ListeningState(Machine* machine, Event<>& taps) : PhaseState(machine, "Menu"), Taps(taps) {}
        void OnEnter() override { Listen(Taps, Bind<&ListeningState::Tap>(this)); }
        void Tap() { Say(".Tap"); }
        Event<>& Taps;
    };
    Event<> taps;
    const Ref<Machine> machine = Make<Machine>();
    machine->AddState(Phase::Menu, Make<ListeningState>(machine.Get(), taps));
    machine->AddState(Phase::Match, Make<PhaseState>(machine.Get(), "Match"));
    machine->SetStartState(Phase::Menu);
    taps.Raise();
    EXPECT_EQ(machine->Notes.Take(), "Menu.Tap ");
    machine->SwitchState(Phase::Match);
    machine->Notes.Take();
    taps.Raise();
    EXPECT_EQ(machine->Notes.Take(), "");
}

TEST(FiniteStateMachine, RefusesWhatItDoesNotKnow) {
    const LogWatch log;
    const Ref<Machine> machine = Make<Machine>();
    machine->AddState(Phase::Match, Make<PhaseState>(machine.Get(), "Match"));
    EXPECT_THROW(machine->SetStartState(Phase::Menu), Error);
    machine->SwitchState(Phase::Result);
    EXPECT_EQ(machine->Notes.Take(), "");
    EXPECT_EQ(log.Count("fsm Bowling.Machine don't have state with name: Result"), 1);

    EXPECT_THROW(machine->SwitchStateWithParameters(Phase::Match, std::string("not a number")), Error);
    EXPECT_EQ(machine->Notes.Take(), "Match.ReInit(Match) ");
}

TEST(Logger, LevelsFormsAndTraces) {
    using Level = Logger::LoggingLevel;
    const LogWatch log;
    const Ref<Notebook> sender = Make<Notebook>();
    const Ref<Logger> logger = Logger::CreateLocalLogger(sender.Get(), Level::Warning, Logger::StackTraceLevel::Error);
    logger->LogInfo("dropped");
    logger->LogWarning("{0}");
    logger->LogError("{0} of {1}", 5, "10");
    Logger::SetCommonMaxLoggingLevel(Level::Error);
    logger->LogWarning("dropped too");
    Logger::SetCommonMaxLoggingLevel(Level::All);

    const auto entries = log.Entries();
    ASSERT_EQ(entries.size(), 4u);
    EXPECT_EQ(entries[0].Message, "<b>[Notebook]</b><i><b>{0}</b></i>\nBuildVersion: 0.0.0");
    EXPECT_EQ(entries[0].StackTrace, "");
    EXPECT_EQ(entries[1].Message, "<b>[Notebook]</b><i>5 of 10</i>\nBuildVersion: 0.0.0");
    EXPECT_NE(entries[1].StackTrace, "");
    EXPECT_EQ(entries[2].Message, "<i>CommonMaxLoggingLevel will be change from All to Error</i>");
}

struct PinEvent : Gameplay::IObjectPool {
    int Pins = 0;
    void Init() override {}
    void Reset() override { Pins = 0; }
};

TEST(EventSystemPool, HandsOutTheLastOneReturned) {
    const LogWatch log;
    Gameplay::EventSystemPool<PinEvent> pool;
    const Ref<PinEvent> first = pool.Spawn(), second = pool.Spawn();
    second->Pins = 7;
    pool.Despawn(first);
    pool.Despawn(second);
    pool.Despawn(second);
    pool.Despawn(nullptr);
    EXPECT_EQ(log.Count(Engine::LogKind::Error), 2);

    EXPECT_EQ(pool.Spawn(), second);
    EXPECT_EQ(second->Pins, 0);
    EXPECT_EQ(pool.Spawn(), first);
    EXPECT_NE(pool.Spawn(), second);
}

}    // namespace Bowling
