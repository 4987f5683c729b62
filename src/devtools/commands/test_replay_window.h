#pragma once

#include "common/services.h"
#include "engine/ui/controls.h"
#include "engine/ui/label.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

/// One of several names, with a button to each side.
class ChoiceView : public BaseView {
public:
    ELEMENTS((BtnBefore, UIButton), (BtnNext, UIButton), (LblChosen, Engine::Label))
    void LayOut(SceneObject& root);

    void Offer(std::vector<std::string> names);    // the first is chosen
    int Chosen() const { return _chosen; }
    const std::string& Name() const { return _names[static_cast<std::size_t>(_chosen)]; }

private:
    void Step(int by);
    void GoBack(UIButton&) { Step(-1); }
    void GoOn(UIButton&) { Step(1); }

    std::vector<std::string> _names;
    int _chosen = 0;
};

class TestReplayView : public BaseView {
public:
    ELEMENTS((BtnTest, UIButton), (BtnClear, UIButton), (Replays, ChoiceView), (ToggleSaveReplay, Engine::Toggle),
             (ToggleEndlessTurnTime, Engine::Toggle), (BtnClose, UIButton), (RoomIDInputField, Engine::TextInput),
             (BtnUpdateReplay, UIButton), (SequenceIdInputField, Engine::TextInput), (EmojiChat, ChoiceView),
             (Experiments, ChoiceView), (BtnPlayExperiment, UIButton))
    void LayOut(SceneObject& root);
};

/// For developers: plays a match on this device alone, against a recorded one or an empty lane, and looks after the
/// recorded matches.
class TestReplayController : public BaseController {
public:
    explicit TestReplayController(const Ref<Client::Services>& services);

    void OnWindowDidShow() override;

private:
    TestReplayView& Shown() const { return LocalView<TestReplayView>(); }
    void SetupReplays();
    void SetupEmojiBots();
    void SetupExperimentSteps();
    void ListenToSwitches();

    void TestReplay(UIButton&);
    void Clear(UIButton&);
    void UpdateReplay(UIButton&);
    void PlayExperiment(UIButton&);
    void Close(UIButton&);
    void HandleRoomId(const std::string& written);
    void GoToMatch();

    const Ref<Client::Services> _services;
    std::vector<std::string> _replayFiles;    // the first is none
    std::int32_t _roomId = 1;
};

}    // namespace UISystem
