// Opens the windows of the store, the arsenal and the towers in the running game, for a player who has much, and writes
// a picture of each: window_tour FOLDER WIDTH HEIGHT [STOP…]. It brings its own server and needs a display.

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <regex>
#include <sstream>

#include "app/guest.h"
#include "common/constants.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "engine/animation/camera_rig.h"
#include "engine/core/log.h"
#include "engine/core/main_thread.h"
#include "engine/math/random.h"
#include "engine/render/camera.h"
#include "engine/scene/data_asset.h"
#include "foundation/quality/quality_manager.h"
#include "foundation/util/time_helper.h"
#include "match_flow/windows/ingame_window.h"
#include "match_flow/windows/match_loading_window.h"
#include "match_flow/windows/new_room_popup.h"
#include "match_flow/windows/pin_layout_popup.h"
#include "match_flow/windows/prepare_match_window.h"
#include "match_flow/windows/room_menu.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/win_chest.h"
#include "menu/home/main_menu_page.h"
#include "model/configs/match/pve_levels.h"
#include "model/economy/economy_cheats.h"
#include "model/economy/season_pass.h"
#include "model/economy/special_offer_messages.h"
#include "model/entities/consumables.h"
#include "model/progression/fame.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "progression/quests/quest_module.h"
#include "progression/quests/season_pass_popup.h"
#include "protocol/messages/cheats.h"
#include "pve_tutorial/activities/activities_page.h"
#include "pve_tutorial/activities/new_step_popup.h"
#include "pve_tutorial/activities/sponsor_select_window.h"
#include "pve_tutorial/activities/sponsor_selected_window.h"
#include "pve_tutorial/tower/ingame_tower_window.h"
#include "pve_tutorial/tower/last_chance_window.h"
#include "pve_tutorial/tower/rules_window.h"
#include "server/game_server.h"
#include "support/temporary_folder.h"
#include "ui/framework/windows/base_view.h"
#include "ui/store/arsenal/arsenal_page.h"
#include "ui/store/chests/chest_open_window.h"
#include "ui/store/chests/shop_buy_window.h"
#include "ui/store/chests/won_things.h"
#include "ui/store/store/buy_gold_popup.h"
#include "ui/store/store/buy_silver_popup.h"
#include "ui/store/store/store_goods.h"
#include "ui/store/store/store_page.h"
#include "ui/store/wheel/free_spin_popup.h"
#include "ui/store/wheel/wheel_controller.h"
#include "ui/store/wheel/wheel_window.h"

namespace {

using namespace UISystem;
using Client::CoreLoop::CoreLoopState;
using Shared::Messages::Entities::ChestItem;

/// The game's content, but with more in a new player's hands.
void MakeRichContent(const std::filesystem::path& folder) {
    namespace fs = std::filesystem;
    const fs::path content = fs::absolute("content"), start = "configs/PlayerStartupSettings.json";
    fs::create_directories(folder / "configs");
    for (const fs::path& part : {content, content / "configs"})
        for (const auto& entry : fs::directory_iterator(part)) {
            const fs::path relative = fs::relative(entry, content);
            if (relative != "configs" && relative != start) fs::create_symlink(entry, folder / relative);
        }
    std::stringstream text;
    text << std::ifstream(content / start).rdbuf();
    std::string settings = text.str();
    const auto replace = [&settings](const char* before, const char* after) {
        settings = std::regex_replace(settings, std::regex(before), after, std::regex_constants::format_first_only);
    };
    replace(R"("Gold": \d+)", "\"Gold\": 12640");
    replace(R"("Silver": \d+)", "\"Silver\": 48250");
    replace(R"("Inventory": \[)", R"("Inventory": [
        {"TemplateId": "power_1", "Count": 9}, {"TemplateId": "power_2"}, {"TemplateId": "spin_1", "Count": 3},
        {"TemplateId": "trajectory_1", "Count": 2}, {"TemplateId": "spin_3"}, {"TemplateId": "shoes_2", "Count": 7},
        {"TemplateId": "gloves_3"}, {"TemplateId": "glasses_1"}, {"TemplateId": "medallions_2"},)");
    std::ofstream(folder / start) << settings;
}

class WindowTour {
public:
    WindowTour(Runtime& runtime, Engine::Window& window, const std::string& folder) : _guest(runtime, window, folder) {}

    void ComeIn() {
        _loop = Client::CoreLoop::MonoCoreLoop::CreateCoreLoop()->StateMachine();
        Scenes::Load(Game::Constants::INIT_SCENE_NAME);
        _guest.Wait("the menu", [&] { return _loop->CurrentStateType() == CoreLoopState::MainMenu; });
        GainFollowers(2600);
        for (int greeting = 0; greeting < 5; ++greeting) CloseAll();
    }

    void Visit(const std::vector<std::string>& wanted) {
        for (const Stop& stop : Stops) {
            const auto isNamed = [&](const std::string& name) { return std::string_view(stop.Name).starts_with(name); };
            if (!wanted.empty() && std::ranges::none_of(wanted, isNamed)) continue;
            try {
                (this->*stop.Show)();
            } catch (const std::exception& error) {
                std::cout << stop.Name << ": " << error.what() << "\n";
            }
            CloseAll();
        }
    }

private:
    struct Stop {
        const char* Name;
        void (WindowTour::*Show)();
    };
    static const std::vector<Stop> Stops;

    const Ref<Client::Services>& Services() const { return _loop->Services(); }

    void GainFollowers(std::int64_t count) {
        const auto followers = [&] { return Services()->Player->Stats.Get()->ShortStat->Followers; };
        const std::int64_t goal = followers() + count;
        const auto fame = Make<Shared::Messages::CheatFollowersRequest>();
        fame->AddFollowers = count;
        Services()->Network->Send(fame);
        _guest.Wait("followers", [&] { return followers() >= goal; });
    }
    void CloseAll() {
        _guest.Pause(1);
        WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
    }
    template <class Window, class... Rest>
    Ref<Window> Show(const Rest&... rest) {
        const auto window = Make<Window>(Services(), rest...);
        WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
        return window;
    }
    void TakeScrolled(const char* name, const BaseController& page, std::vector<int> cells) {
        _guest.TakePicture(name);
        const auto lists = page.View()->Host().FindAllBelow<UIDynamicScrollView>();
        for (const int cell : cells) {
            lists.front()->ScrollToIndex(cell, false);
            _guest.TakePicture(Engine::Join(name, "_", cell));
        }
    }

    // ---- The store ----

    void Store() {
        _guest.OpenPage(1);
        TakeScrolled("store", *Guest::Find<StoreMenuController>(), {2, 3, 4, 5});
    }
    void Buy() {
        const auto window = Show<ShopBuyWindowController>();
        const auto item = ChestsForSale(*Services()).back();
        window->Setup(item->Template, item->ItemBuyData, nullptr, 1, ShopBuyWindowController::PopupState::ShopChestBuy);
        _guest.TakePicture("shop_buy");
        const auto silver = SilverForSale(*Services()).back();
        window->Setup(silver->Template, silver->ItemBuyData, nullptr, 1,
                      ShopBuyWindowController::PopupState::ShopChestBuy);
        _guest.TakePicture("shop_buy_silver");
        WonChest(*window);
    }
    void BuyCard() {
        Show<ArsenalItemController>(ArsenalItemController::Source::Store)
            ->SetupItem(CardsForSale(*Services()).front(), false);
        _guest.TakePicture("card_for_sale");
        _guest.Tap("BtnBuy");
        for (const float moment : {0.2f, 0.2f, 0.2f, 0.3f, 1.0f}) _guest.TakePicture("card_bought", moment);
    }
    void WonChest(ShopBuyWindowController& window) {
        using enum ShopBuyWindowController::PopupState;
        const auto chest = Make<Shared::Messages::Models::WinChest>();
        chest->Id = "won";
        chest->RewardTemplateId = "win_rare_chest_room_1";
        chest->OpenPrice = 12;
        chest->UnlockTimeInSeconds = chest->ChestUnlockTimeInSeconds = 4 * 3600;
        const auto show = [&](ShopBuyWindowController::PopupState state, const char* name) {
            window.Setup(Services()->Templates->GetTemplateById(chest->RewardTemplateId), nullptr, chest, 1, state);
            _guest.TakePicture(name);
        };
        show(MainMenuChestReadyToStart, "won_chest");
        show(QuestChestInfo, "won_chest_info");
        chest->State = Shared::Messages::WinChests::Template::WinChestState::UnlockStarted;
        chest->StartTimestamp = TimeHelper::UnixNow();
        show(MainMenuChestInProgress, "won_chest_opens");
    }
    void Money() {
        Show<BuyGoldPopupController>()->Setup(120);
        _guest.TakePicture("buy_gold");
        CloseAll();
        Show<BuySilverPopupController>()->Setup(5000);
        _guest.TakePicture("buy_silver");
    }
    /// None runs until the game sells something for money. The server is asked to begin one all the same, for somebody
    /// who has played for some time.
    void Offer() {
        Services()->Network->Send(Make<Shared::Messages::CheatRandomizeProfileRequest>());
        Services()->Network->Send(Make<Shared::Messages::SpecialOffer::CheatLastOfferTimerRequest>());
        Services()->Network->Send(Make<Shared::Messages::Inventory::UpdateSpecialOffersRequest>());    // tells of it
        _guest.Wait("an offer", [&] { return Services()->Player->SpecialOffersData.HasAnyOfferToShow(); });
        _guest.OpenPage(2);
        _guest.TakePicture("home_with_offer");
        Guest::Find<MainMenuController>()->ShowOfferWindow({});
        _guest.TakePicture("special_offer", 2);
        CloseAll();
        _guest.OpenPage(1);
        _guest.TakePicture("store_with_offer");
    }
    void SeasonPass() {
        Show<SeasonPassBuyPopupController>();
        _guest.TakePicture("season_pass", 2);
    }

    // ---- Chests ----

    void Chest() {
        const auto chest = Make<ChestItem>();
        chest->TemplateId = "shop_big_chest_room_1";
        chest->Items = {{"power_1", 5}, {"spin_6", 1}, {"power_3", 1}, {"shoes_2", 3}, {"gloves_2", 2}};
        chest->NewItems = {"spin_6", "power_3", "gloves_2"};
        chest->Silver = 450;
        chest->Gold = 5;
        const auto window = Make<ChestOpenWindowController>(Services(), chest);
        WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
        _guest.Film("chest_drop", 0.9f);
        _guest.TakePicture("chest_box");
        _guest.Tap("BtnNext");
        _guest.Film("chest_opens", 1);
        for (int card = 0; card < 20 && !Guest::SeenButton("BtnOk"); ++card) {
            _guest.Film("chest_card_comes", card < 2 ? 1.6f : 0.6f);
            _guest.TakePicture("chest_card", 0.8f);
            if (Guest::SeenButton("BtnNext")) _guest.Tap("BtnNext");
        }
        _guest.TakePicture("chest_summary");
    }

    // ---- The arsenal ----

    void Arsenal() {
        _guest.OpenPage(3);
        const auto page = Guest::Find<ArsenalMenuController>();
        page->SwitchToBallSection();
        TakeScrolled("arsenal_balls", *page, {2, 5});
        page->SwitchToEquipSection();
        TakeScrolled("arsenal_gear", *page, {5});
    }
    void Item() {
        for (const char* id : {"power_1", "shoes_2", "shoes_4", "medallions_2"}) {
            const auto window = Show<ArsenalItemController>(ArsenalItemController::Source::Arsenal);
            window->SetupItem(MakeCard(*Services(), Services()->Templates->GetTemplateById(id), false), false);
            _guest.TakePicture(Engine::Join("item_", id));
            if (Guest::SeenButton("BtnUpgrade")) {
                _guest.Tap("BtnUpgrade");
                for (const float moment : {0.1f, 0.2f, 0.4f, 1.5f})
                    _guest.TakePicture(Engine::Join("item_upgraded_", id), moment);
            }
            CloseAll();
        }
    }
    void Rack() {
        const auto window = Show<ArsenalBallEquipController>();
        window->SetupItem(MakeCard(*Services(), Services()->Templates->GetTemplateById("spin_3"), false));
        _guest.TakePicture("ball_equip");
    }

    // ---- The wheel ----

    void Wheel() {
        for (const char* kind : {"free", "paid"}) {
            Show<WheelOfFortuneController>();
            _guest.TakePicture(Engine::Join("wheel_", kind));
            _guest.Tap("BtnSpin");
            const auto wheel = Guest::Find<WheelOfFortuneController>()->View()->Host().FindAllBelow<WheelController>();
            _guest.Wait("a turning wheel", [&] { return wheel.front()->IsRolling(); });
            _guest.TakePicture(Engine::Join("wheel_rolling_", kind), 1);
            _guest.Wait("its end", [&] { return !wheel.front()->IsRolling(); });
            _guest.Film(Engine::Join("wheel_won_", kind), 1.5f, 0.1f);
            _guest.TakePicture(Engine::Join("wheel_prize_", kind), 1.2f);
            CloseAll();
        }
        Show<FreeSpinForAdPopupController>();
        _guest.TakePicture("wheel_free_spin");
    }

    // ---- A match ----

    void Loading() {
        const auto loading = Make<MatchLoadingController>();
        WindowsPool::Instance().ShowWindow(loading, WindowLayer::High);
        loading->UpdateLoadingProgress(0.6f);
        _guest.TakePicture("match_loading", 2);
    }

    // ---- Towers and sponsors ----

    void Activities() {
        _guest.OpenPage(4);
        _guest.Pause(6);    // the first time the road is shown from its end on
        _guest.OpenPage(2);
        GainFollowers(900);
        _guest.OpenPage(4, 0.5f);
        for (const float moment : {0.05f, 0.2f, 0.3f, 1.5f}) _guest.TakePicture("activities_car", moment);
        TakeScrolled("activities", *Guest::Find<SponsorActivitiesMenuController>(), {0, 20});
    }
    void Sponsors() {
        Show<SponsorSelectWindowController>();
        _guest.TakePicture("sponsor_select");
        _guest.Tap("SCardPremium");
        _guest.TakePicture("sponsor_select_premium");
        CloseAll();
        const auto joy = Make<SponsorSelectedWindowController>(Services()->Player);
        joy->OverridedSponsor = "sponsor_2";
        WindowsPool::Instance().ShowWindow(joy, WindowLayer::High);
        _guest.TakePicture("sponsor_selected", 5);
        CloseAll();
        WindowsPool::Instance().ShowWindow(Make<NewStepUnlockedPopupController>("Night shift"), WindowLayer::High);
        _guest.TakePicture("new_step");
        CloseAll();
        WindowsPool::Instance().ShowWindow(Make<PVERulesWindowController>(), WindowLayer::High);
        _guest.TakePicture("pve_rules");
    }
    void Towers() {
        const auto rules = Make<PVE::PVEMatchModule>(Services()->Player);
        const auto levels = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::PVELevelConfig>();
        rules->Setup(1, "step_1", levels->PVELevels[4], true, 2);
        const auto tower = Show<PVEIngameTowerController>(rules);
        tower->SetupTower();
        tower->StartTower();
        _guest.TakePicture("tower_started", 3);
        rules->CompletedFrames = 1;
        tower->CompleteFrame(1);
        _guest.TakePicture("tower_frame", 1);
        _guest.TakePicture("tower_frame_after", 3);
        tower->FailFrame(1, false);
        _guest.TakePicture("tower_failed", 4);
        Show<PVEPostgameLastChanceController>(std::string("Oh, no!\nOut of shots!"), rules);
        _guest.TakePicture("last_chance");
        WindowsPool::Instance().HideWindow(Guest::Find<PVEPostgameLastChanceController>());
        tower->ShowAdOnLose();
        _guest.TakePicture("tower_lost_ad", 2);
        tower->ResetTower();
        rules->CompletedFrames = 2;
        tower->CompleteTower();
        for (const float moment : {1.0f, 2.0f, 3.0f}) _guest.TakePicture("tower_won", moment);
    }
    /// Both advertisements of the towers, watched to their end.
    void TowerAds() {
        const auto rules = Make<PVE::PVEMatchModule>(Services()->Player);
        const auto levels = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::PVELevelConfig>();
        const auto silver = [&] { return Services()->Player->CurrenrySilver.Get(); };
        rules->Setup(1, "step_1", levels->PVELevels[0], false, 1);
        const auto tower = Show<PVEIngameTowerController>(rules);
        tower->SetupTower();
        const auto lost = Make<Shared::Messages::Fame::OnPveLooseRequest>();
        lost->PveLevel = rules->PVELevel->PVELevelId;
        Services()->Network->Send(lost);
        tower->ShowAdOnLose();
        WatchAd("BtnLoseAdReward", "tower_ad_lost", silver);
        tower->ResetTower();
        const auto won = Make<Shared::Messages::Fame::GetPveLevelRewardRequest>();
        won->PveLevel = rules->PVELevel->PVELevelId;
        won->FameStep = rules->FameStepId;
        won->FameLevel = rules->FameLevelId;
        Services()->Network->Send(won);
        tower->CompleteTower();
        WatchAd("BtnAdReward", "tower_ad_won", silver);
    }
    template <class Sum>
    void WatchAd(const char* button, const char* name, const Sum& silver) {
        _guest.Pause(8);
        _guest.TakePicture(name);
        const auto before = silver();
        _guest.Tap(button);
        _guest.TakePicture(Engine::Join(name, "_runs"), 2);
        _guest.Wait(
            "the reward", [&] { return silver() > before; }, 60);
        std::cout << name << ": " << silver() - before << " silver more\n";
        _guest.Tap("BtnClose");
        _guest.TakePicture(Engine::Join(name, "_over"), 2);
    }
    void TowerChoice() {
        _guest.OpenPage(4);
        const auto page = Guest::Find<SponsorActivitiesMenuController>();
        page->View()->Host().FindAllBelow<SponsorActivitiesStepCell>().front()->OnStepClick.Raise(1, "step_1");
        _guest.TakePicture("tower_choice", 2);
    }

    /// The last stop: a match begins.
    void Rooms() {
        _guest.OpenPage(2);
        _guest.Tap("BtnPlay");
        const auto rooms = _guest.WaitFor<RoomMenuController>("the rooms");
        TakeScrolled("rooms", *rooms, {1, 2, 0});
        _guest.Tap(rooms->GetCurrentRoomPlayButton()->Host());
        _guest.TakePicture("opponent_searched");
        const auto meeting = Guest::Find<PrepareMatchController>()->View().As<PrepareMatchView>();
        _guest.Wait("an opponent", [&] { return meeting->Stats->Host().IsActive(); });
        _guest.Film("opponent_comes", 0.7f);
        _guest.TakePicture("opponent_found", 2);
    }
    /// Without anybody. Many windows stand before this picture, which they find in UI/Start/hall.png, taken twice as
    /// large with a graphics card.
    void Hall() {
        Client::Quality::QualityManagerSource::Instance().SetQuality(Client::Quality::LevelOfQuality::High);
        if (_loop->CurrentStateType() == CoreLoopState::MainMenu) {
            _guest.Tap("BtnPlay");
            _guest.Tap(_guest.WaitFor<RoomMenuController>("the rooms")->GetCurrentRoomPlayButton()->Host());
        }
        _guest.WaitFor<InGameController>("the lane");
        _guest.Pause(8);    // the view comes to rest
        Engine::Camera& camera = *Engine::Camera::Main();
        camera.Host().Find<Engine::CameraRig>()->SetEnabled(false);
        camera.Host().SetPosition({0, 0.87f, -4.9f});
        camera.Host().SetRotation(Quaternion::FromEuler({-2.35f, 0, 0}));
        camera.FieldOfView = 33.5f;
        for (const auto& window : WindowsPool::Instance().ActiveWindows())
            if (window->View()) window->View()->Host().SetActive(false);
        _guest.TakePicture("hall", 0.1f);
    }
    void NewRoom() {
        const auto practice = Make<SelectPinLayoutPopupController>(Services());
        WindowsPool::Instance().ShowWindow(practice, WindowLayer::High);
        practice->Setup(2);
        _guest.TakePicture("practice", 1);
        Services()->Quests->CurrentSeason()->PaidRewardLineUnlocked = true;
        practice->Setup(2);
        _guest.TakePicture("practice_premium", 0.2f);
        WindowsPool::Instance().HideWindow(practice);
        WindowsPool::Instance().ShowWindow(Make<NewRoomPopupController>(2), WindowLayer::Default);
        _guest.Film("new_room", 2.2f);
    }

    Guest _guest;
    Ref<Client::CoreLoop::CoreLoopStateMachine> _loop;
};

const std::vector<WindowTour::Stop> WindowTour::Stops = {
    {"store", &WindowTour::Store},      {"buy", &WindowTour::Buy},         {"card", &WindowTour::BuyCard},
    {"money", &WindowTour::Money},      {"offer", &WindowTour::Offer},     {"season", &WindowTour::SeasonPass},
    {"chest", &WindowTour::Chest},      {"arsenal", &WindowTour::Arsenal}, {"item", &WindowTour::Item},
    {"rack", &WindowTour::Rack},        {"wheel", &WindowTour::Wheel},     {"road", &WindowTour::Activities},
    {"sponsor", &WindowTour::Sponsors}, {"tower", &WindowTour::Towers},    {"choice", &WindowTour::TowerChoice},
    {"ads", &WindowTour::TowerAds},     {"rooms", &WindowTour::Rooms},     {"new", &WindowTour::NewRoom},
    {"loading", &WindowTour::Loading},  {"hall", &WindowTour::Hall}};

}    // namespace

int main(int count, char** words) {
    if (count < 4) {
        std::cerr << "window_tour FOLDER WIDTH HEIGHT [STOP…]\n";
        return 2;
    }
    Engine::MainThread::Adopt();
    Engine::SetTerminalLogKind(Engine::LogKind::Error);
    try {
        const TemporaryFolder folder;
        Runtime runtime;
        MakeRichContent(folder.Path + "/content");
        const Server::GameServer server({"127.0.0.1", 0, folder.Path + "/server", folder.Path + "/content", true});
        StartWithoutLessons(server.Port());
        Random::Seed(1);
        const auto window =
            Make<Engine::Window>(Engine::Window::Options{.Width = std::atoi(words[2]), .Height = std::atoi(words[3])});
        WindowTour tour(runtime, *window, words[1]);
        tour.ComeIn();
        tour.Visit({words + 4, words + count});
        runtime.RequestQuit();
        return 0;
    } catch (const std::exception& error) {
        LogError("tour", "it ends here: ", error.what());
        return 1;
    }
}
