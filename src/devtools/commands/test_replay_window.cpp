#include "devtools/commands/test_replay_window.h"

#include <charconv>

#include "common/constants.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "devtools/experiment/experiment_module.h"
#include "foundation/files/file_utilities.h"
#include "foundation/resources/resource_system.h"
#include "gameplay/replay/replay_helper.h"
#include "match_rules/records/player_match_data.h"
#include "model/progression/emoji_chat.h"
#include "modules/routers/tutorial_network_router.h"
#include "modules/tutorial_module.h"
#include "network/data/config_system.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/controls.h"
#include "ui/kit/window.h"

using namespace Kit;
using Game::ReplayHelper;

namespace UISystem {

// ---- A choice

void ChoiceView::LayOut(SceneObject& root) {
    AddWell(root, {0, 0, 940, 90});
    BtnBefore = AddSignButton(root, {8, 4, 78, 78}, Blue, "UI/Icons/arrow_left");
    BtnNext = AddSignButton(root, {854, 4, 78, 78}, Blue, "UI/Icons/arrow_right");
    LblChosen = AddText(root, {100, 6, 740, 78}, "", Letters::Label, Plum);
    LblChosen->SetLeastSize(16);
    BtnBefore->Command().OnClick().Attach(Bind<&ChoiceView::GoBack>(this));
    BtnNext->Command().OnClick().Attach(Bind<&ChoiceView::GoOn>(this));
}

void ChoiceView::Offer(std::vector<std::string> names) {
    _names = std::move(names);
    _chosen = 0;
    Step(0);
}

void ChoiceView::Step(int by) {
    const int count = static_cast<int>(_names.size());
    _chosen = (_chosen + by + count) % count;
    LblChosen->SetText(Name().empty() ? "nobody" : Name());
}

// ---- The window

void TestReplayView::LayOut(SceneObject& root) {
    AddBackdrop(root, PersonalKind);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    SceneObject& panel = AddPanel(sheet, {30, 100, 1020, 1720}, Plum)->Host();
    AddRibbon(sheet, {240, 40, 600, 120}, Blue, "REPLAYS");
    float top = 100;
    const auto next = [&](float height) { return std::exchange(top, top + height + 20); };
    const auto choose = [&](std::string_view words) {
        AddLeftText(panel, {44, next(30), 900, 40}, words, Letters::Tiny);
        return AddWidget<ChoiceView>(panel, {40, next(90), 940, 90});
    };
    Replays = choose("OPPONENT");
    EmojiChat = choose("CHAT");
    const float fields = next(90);
    RoomIDInputField = AddField(panel, {40, fields, 460, 90}, "Room");
    SequenceIdInputField = AddField(panel, {520, fields, 460, 90}, "Pin layouts");
    BtnTest = AddButton(panel, {40, next(120), 940, 120}, Green, "PLAY");
    ToggleSaveReplay = AddSwitchLine(panel, {40, next(100), 940, 100}, "UI/Icons/note", "Save matches");
    ToggleEndlessTurnTime = AddSwitchLine(panel, {40, next(100), 940, 100}, "UI/Icons/clock", "Endless turns");
    const float files = next(120);
    BtnUpdateReplay = AddButton(panel, {40, files, 460, 120}, Blue, "RENEW FILE");
    BtnClear = AddButton(panel, {520, files, 460, 120}, Red, "DELETE ALL");
    Experiments = choose("EXPERIMENT");
    BtnPlayExperiment = AddButton(panel, {40, next(120), 940, 120}, Blue, "BOWL IT");
    BtnClose = AddCloseButton(sheet, {1010, 110});
}

TestReplayController::TestReplayController(const Ref<Client::Services>& services) : _services(services) {
    _isFullScreen = true;
}

void TestReplayController::OnWindowDidShow() {
    SetupReplays();
    SetupEmojiBots();
    SetupExperimentSteps();
    ListenToSwitches();
    const TestReplayView& view = Shown();
    Listen(view.BtnTest->Command().OnClick(), Bind<&TestReplayController::TestReplay>(this));
    Listen(view.BtnClear->Command().OnClick(), Bind<&TestReplayController::Clear>(this));
    Listen(view.BtnUpdateReplay->Command().OnClick(), Bind<&TestReplayController::UpdateReplay>(this));
    Listen(view.BtnPlayExperiment->Command().OnClick(), Bind<&TestReplayController::PlayExperiment>(this));
    Listen(view.BtnClose->Command().OnClick(), Bind<&TestReplayController::Close>(this));
    Listen(view.RoomIDInputField->OnChanged(), Bind<&TestReplayController::HandleRoomId>(this));
}

void TestReplayController::SetupReplays() {
    _replayFiles = ReplayHelper::GetAllReplayFiles();
    _replayFiles.insert(_replayFiles.begin(), "");
    std::vector<std::string> names;
    for (const std::string& path : _replayFiles) names.push_back(FileUtilities::RemoveExtension(path));
    Shown().Replays->Offer(std::move(names));
}

void TestReplayController::SetupEmojiBots() {
    std::vector<std::string> names{"Random"};
    const auto config = Client::ConfigLocator::GetTypedConfig<Shared::Messages::EmojiChat::EmojiConfig>();
    if (config)
        for (const auto& profile : config->BotProfiles.OrEmpty()) names.push_back(profile->Id.OrEmpty());
    Shown().EmojiChat->Offer(std::move(names));
}

void TestReplayController::SetupExperimentSteps() {
    std::vector<std::string> names;
    for (const auto stage : EnumValues<Experiment::ExperimentStage>()) names.push_back(EnumName(stage));
    Shown().Experiments->Offer(std::move(names));
}

void TestReplayController::ListenToSwitches() {
    const auto connect = [this](const Handle<Engine::Toggle>& toggle, bool& setting) {
        toggle->SetSilently(setting);
        Listen(toggle->OnChanged(), Bind(this, [&setting](bool isOn) { setting = isOn; }));
    };
    connect(Shown().ToggleSaveReplay, ReplayHelper::ShouldSaveReplay);
    connect(Shown().ToggleEndlessTurnTime, ReplayHelper::EndlessTurnTime);
}

/// What is no whole number changes nothing.
void TestReplayController::HandleRoomId(const std::string& written) {
    std::int32_t room = 0;
    const char* end = written.data() + written.size();
    if (std::from_chars(written.data(), end, room).ptr == end && !written.empty()) _roomId = room;
}

// ---- Playing

void TestReplayController::TestReplay(UIButton&) {
    using Tutorial::TutorialModule;
    const TestReplayView& view = Shown();
    const std::string& path = _replayFiles[static_cast<std::size_t>(view.Replays->Chosen())];
    TutorialModule::PredefinedEmojiChatBotProfileId = view.EmojiChat->Chosen() == 0 ? "" : view.EmojiChat->Name();
    TutorialModule::ReplayDirectoryPath = path;
    const auto recorded = path.empty() ? nullptr : ReplayHelper::LoadRecordedReplay(path);
    const auto router = Make<Client::Network::Handler::TutorialNetworkRouter>(
        _services->Player, Tutorial::TutorialStage::Last, recorded ? recorded->MatchData->MetaData->RoomId : _roomId);
    router->Mode = Core::CustomNetworkMode::Debug;
    router->LayoutSequence = view.SequenceIdInputField->Written();
    _services->Network->SetRouter(router);
    GoToMatch();
}

void TestReplayController::PlayExperiment(UIButton&) {
    const auto stage = static_cast<Experiment::ExperimentStage>(Shown().Experiments->Chosen());
    if (stage == Experiment::ExperimentStage::Empty) return;
    _services->Experiments->ActivateState(stage);
    GoToMatch();
}

void TestReplayController::GoToMatch() {
    Client::ResourceSystem::Instance()->LoadLevel(Game::Constants::MATCH_LOADING_SCENE_NAME, false);
    _services->CoreLoop->SwitchState(Client::CoreLoop::CoreLoopState::MatchLoading);
}

// ---- Files

void TestReplayController::Clear(UIButton&) {
    ReplayHelper::DeleteAllReplays();
    SetupReplays();
}

void TestReplayController::UpdateReplay(UIButton&) {
    const std::string& path = _replayFiles[static_cast<std::size_t>(Shown().Replays->Chosen())];
    if (!path.empty()) ReplayHelper::UpdateReplayVersion(path);
}

void TestReplayController::Close(UIButton&) { WindowsPool::Instance().HideWindow(this); }

namespace {
const RegisterWindow<TestReplayController, TestReplayView> window;
}

}    // namespace UISystem
