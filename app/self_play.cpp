#include "app/self_play.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <thread>

#include "app/guest.h"
#include "app/heard_sounds.h"
#include "common/constants.h"
#include "core_loop/scripted_newcomer.h"
#include "core_loop/states/core_loop_state_machine.h"
#include "core_loop/states/game_state.h"
#include "core_loop/states/pve_game_state.h"
#include "engine/core/log.h"
#include "engine/math/random.h"
#include "engine/render/screen.h"
#include "engine/scene/time.h"
#include "gameplay/ball/ball.h"
#include "integrations/consent/consent_window.h"
#include "match_flow/score_sheet.h"
#include "match_flow/states/game_state_machine.h"
#include "match_flow/states/turn_game_state.h"
#include "match_flow/windows/post_game_window.h"
#include "match_flow/windows/room_menu.h"
#include "match_rules/records/player_match_data.h"
#include "menu/home/chest_cell.h"
#include "menu/home/main_menu_page.h"
#include "menu/tutorial/guide_controller.h"
#include "modules/tutorial_module.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "progression/quests/quest_window.h"
#include "pve_tutorial/activities/activities_page.h"
#include "pve_tutorial/activities/activity_cells.h"
#include "pve_tutorial/match/pve_game_state_machine.h"
#include "pve_tutorial/match/pve_game_states.h"
#include "pve_tutorial/tower/last_chance_window.h"
#include "pve_tutorial/tower/tower_choose_screen.h"
#include "ui/store/arsenal/arsenal_item_window.h"
#include "ui/store/arsenal/arsenal_page.h"
#include "ui/store/arsenal/item_card.h"
#include "ui/store/chests/chest_open_window.h"
#include "ui/store/chests/shop_buy_window.h"
#include "ui/store/store/shop_item_cell.h"
#include "ui/store/store/store_page.h"

namespace {

using namespace Client::CoreLoop;
using namespace UISystem;
using Core::TurnState;

constexpr int MostGreetings = 40, MostCards = 30;
constexpr float LongestMatch = 600;    // seconds on the lane
constexpr float PicturePause = 4;      // seconds, while the player is taught
constexpr float LongestLessons = 1200;
constexpr std::size_t HomePage = 2;

/// An evening at the bowling hall, from the first start on.
class Evening {
public:
    Evening(Engine::Runtime& runtime, Engine::Window& window, bool isForDevelopers) : _guest(runtime, window) {
        _guest.TellsFaults = isForDevelopers;
    }

    void ComeIn() {
        _loop = MonoCoreLoop::CreateCoreLoop()->StateMachine();
        Scenes::Load(Game::Constants::INIT_SCENE_NAME);
        _guest.Wait("the welcome",
                    [&] { return Guest::Find<Client::GDPRWindowController>() || !IsIn(CoreLoopState::Init); });
        if (Guest::Find<Client::GDPRWindowController>()) {
            _guest.TakePicture("welcome");
            _guest.Tap("BtnAccept");
        }
        ReachMenu("menu");
    }

    /// Until the first sponsors call.
    void BecomeKnown() {
        constexpr std::int64_t Fans = 100;
        const auto followers = [&] { return _loop->Services()->Player->Stats.Value()->ShortStat->Followers; };
        for (int match = 0; match < 6 && followers() < Fans; ++match) PlayMatch();
    }

    void PlayMatch() {
        _guest.Tap("BtnPlay");
        constexpr const char* Anyway = "PLAY ANYWAY";    // all places for chests are taken
        _guest.Wait("the rooms", [&] { return Guest::Find<RoomMenuController>() || Guest::SeenButton(Anyway); });
        if (Guest::SeenButton(Anyway)) _guest.Tap(Anyway);
        const auto rooms = _guest.WaitFor<RoomMenuController>("the rooms");
        _guest.TakePicture("rooms");
        _guest.Tap(rooms->GetCurrentRoomPlayButton()->Host());
        _guest.TakePicture("opponent", 5);
        _guest.Wait("the match", [&] { return bool(Match()); });
        Bowl();
        _guest.TakePicture("result", 4);
        const auto match = Match();
        std::cout << Game::WriteScoreSheet(*match->Match->GetPlayerMatchData(match->LocalId())->MetaData->MatchData);
        _guest.Tap("BtnMainMenu");
        ReachMenu("after_match");
    }

    /// The chest of a match that was won: the first one's unlocking takes seconds, then it deals its cards.
    void OpenChest() {
        const auto chest = [](ChestStatesMM state) -> ChestMMCell* {
            for (const auto& cell : Guest::Find<MainMenuController>()->View()->Host().FindAllBelow<ChestMMCell>())
                if (cell->CurrentState() == state) return &*cell;
            return nullptr;
        };
        if (ChestMMCell* won = chest(ChestStatesMM::ReadyToStart)) {
            _guest.Tap(won->Host());
            _guest.WaitFor<ShopBuyWindowController>("the chest's window");
            _guest.TakePicture("won_chest");
            _guest.Tap("BtnStartUnlocking");
        } else if (!chest(ChestStatesMM::ReadyToOpen)) {
            return;
        }
        _guest.Wait(
            "an unlocked chest", [&] { return chest(ChestStatesMM::ReadyToOpen) != nullptr; }, 3000);
        _guest.Tap(chest(ChestStatesMM::ReadyToOpen)->Host());
        TakeCards();
        ReachMenu("after_chest");
    }

    /// The tabs are there only at the top of the list; a hint may have scrolled it to a ball.
    void ScrollToTop() {
        const Vector2 middle{Screen::Width() / 2.0f, Screen::Height() / 2.0f};
        for (int i = 0; i < 5 && !Guest::SeenButton("BtnGear"); ++i) {
            _guest.Swipe(middle, middle - Vector2{0, middle.Y / 2});
            _guest.Pause(1);
        }
    }

    void LookAround() {
        const char* const pages[] = {"leagues", "store", "home", "arsenal", "activities"};
        for (const std::size_t page : {0, 1, 4, 3}) {
            _guest.OpenPage(page);
            _guest.TakePicture(pages[page]);
        }
        ScrollToTop();
        _guest.Tap("BtnGear");
        _guest.Pause(1);
        UpgradeFirst();
        _guest.OpenPage(HomePage);
        _guest.Tap("BtnQuest");
        _guest.WaitFor<QuestWindowController>("the quests");
        _guest.TakePicture("quests");
        if (Guest::SeenButton("BtnCollect")) {
            _guest.Tap("BtnCollect");
            _guest.TakePicture("quest_done", 3);
        }
        ReachMenu("home");
    }

    void BuyChest() {
        _guest.OpenPage(1);
        Guest::Find<StoreMenuController>()->ScrollToSectionOnActive(StoreMenuController::SectionType::Chests);
        _guest.Pause(1);
        for (const auto& tile : Guest::Find<StoreMenuController>()->View()->Host().FindAllBelow<ShopItemCell>()) {
            if (!Guest::IsSeen(tile->BtnBuy->Host())) continue;
            _guest.Tap(tile->BtnBuy->Host());
            _guest.WaitFor<ShopBuyWindowController>("the purchase's window");
            _guest.TakePicture("purchase");
            _guest.Tap("BtnBuy");
            break;
        }
        ReachMenu("after_purchase");
    }

    void PlayTower() {
        _guest.OpenPage(4);
        const auto road = Guest::Find<SponsorActivitiesMenuController>()->View();
        const auto steps = road->Host().FindAllBelow<SponsorActivitiesStepCell>();
        const auto open = std::ranges::find_if(
            steps, [](const auto& step) { return step->Host().IsActive() && !step->ObjLock->IsActive(); });
        if (open == steps.end()) return _guest.OpenPage(HomePage);    // nobody knows the player yet
        _guest.Tap((*open)->BtnSelectLevel->Host());
        _guest.WaitFor<TowerChooseScreenController>("the towers");
        _guest.TakePicture("towers");
        _guest.Tap("BtnPlay");
        _guest.Wait("the tower", [&] { return bool(Tower()); });
        // The game's clock runs ahead, but the server pays no sooner than somebody can have won.
        std::this_thread::sleep_for(std::chrono::seconds(10));
        const Ref<Game::ScriptedBowler> bowler = SceneObject::Create("Guest")->Add<Game::ScriptedBowler>();
        Ref<Game::TurnStateMachine> thrown;
        _guest.Wait(
            "the end of the tower",
            [&] {
                const auto turn = Tower() ? Tower()->CurrentState().As<Game::PVETurnGameState>() : nullptr;
                const auto own = turn ? turn->Turn() : nullptr;
                if (own && own != thrown && own->CurrentStateType() == TurnState::Throw) bowler->Throw(thrown = own);
                return Guest::SeenButton("BtnCollect") || Guest::SeenButton("BtnContinue") ||
                       Guest::Find<PVEPostgameLastChanceController>();
            },
            LongestMatch);
        _guest.TakePicture("tower_ended", 2);
        ReachMenu("after_tower");
    }

    void LoseConnection() {
        _loop->Services()->Network->Disconnect();
        _guest.Wait("the sign-in", [&] { return IsIn(CoreLoopState::Authorization); });
        ReachMenu("back_again");
    }

    void CountUp() const {
        const Client::PlayerData& player = *_loop->Services()->Player;
        std::cout << "At the end: silver " << player.CurrenrySilver.Value() << ", gold " << player.CurrenryGold.Value()
                  << ", cups " << player.Rating.Value() << ", balls " << player.PlayerInventory.OwnedBalls << ", gear "
                  << player.PlayerInventory.OwnedGears << ", chests " << player.WinChestList.Value().Count() << "\n";
    }

private:
    bool IsIn(CoreLoopState state) const { return _loop->CurrentStateType() == state; }
    Ref<Game::PVEGameStateMachine> Tower() const {
        const auto state = _loop->CurrentState().As<PVEGameState>();
        return state ? state->Match() : nullptr;
    }
    Ref<Game::GameStateMachine> Match() const {
        const auto state = _loop->CurrentState().As<GameState>();
        return state ? state->Match() : nullptr;
    }

    void Bowl() {
        const Ref<Game::ScriptedBowler> bowler = SceneObject::Create("Guest")->Add<Game::ScriptedBowler>();
        Ref<Game::TurnStateMachine> thrown;
        const auto throwOnce = [&] {
            const auto match = Match();
            if (!match) throw Engine::Error("the match broke off");
            const auto turn = match->CurrentState().As<Game::TurnGameState>();
            const auto own = turn && turn->LocalTurn() ? turn->LocalTurn()->Turn() : nullptr;
            if (own && own != thrown && own->CurrentStateType() == TurnState::Throw) bowler->Throw(thrown = own);
            return thrown != nullptr;
        };
        const auto place = [&] { return thrown->Parts.ObjectHolder->Ball->Host().Position().Z; };
        _guest.Wait("the first throw", throwOnce, LongestMatch);
        _guest.TakePicture("turn", 0.7f);
        _guest.Wait("the aim", [&] { return thrown->Parts.Slingshot->SpeedProgress().Get() > 0.7f; });
        _guest.TakePicture("aim", 0.2f);
        _guest.Wait("the pins", [&] { return place() > 18; });
        _guest.TakePicture("impact", 0.12f);
        _guest.Wait(
            "the end of the match", [&] { return throwOnce() && Guest::Find<PostGameController>(); }, LongestMatch);
    }

    /// The first piece of gear that has the cards for it.
    void UpgradeFirst() {
        for (const auto& card : Guest::Find<ArsenalMenuController>()->View()->Host().FindAllBelow<ItemCardView>()) {
            const auto data = card->Data();
            const bool isReady = data && data->CardToUpgrade > 0 && data->CardCount >= data->CardToUpgrade;
            if (!isReady || !Guest::IsSeen(card->Host())) continue;
            _guest.Tap(card->Host());
            _guest.WaitFor<ArsenalItemController>("the item's window");
            _guest.TakePicture("item");
            _guest.Tap("BtnUpgrade");
            _guest.TakePicture("upgraded", 2);
            return _guest.Tap("BtnClose");
        }
    }

    void TakeCards() {
        _guest.WaitFor<ChestOpenWindowController>("the chest");
        _guest.TakePicture("chest", 2);
        for (int card = 0; card < MostCards && !Guest::SeenButton("BtnOk"); ++card) {
            if (Guest::SeenButton("BtnNext")) _guest.Tap("BtnNext");
            _guest.Pause(1);
            if (card == 1) _guest.TakePicture("card");
        }
        _guest.TakePicture("cards");
        _guest.Tap("BtnOk");
    }

    /// As long as the game leads the player by the hand, with a picture every few seconds.
    void TakeLessons() {
        const auto newcomer = Make<Game::ScriptedNewcomer>(_loop);
        const auto isTaught = [&] { return _loop->Services()->Tutorial->IsEnded() && !Guest::Find<GuideController>(); };
        const double end = Time::Now() + LongestLessons;
        while (!isTaught()) {
            if (Time::Now() > end) throw Engine::Error("the lessons do not end");
            const double nextPicture = Time::Now() + PicturePause;
            _guest.Wait("the end of the lessons", [&] {
                newcomer->Act();
                return isTaught() || Time::Now() >= nextPicture;
            });
            _guest.TakePicture("lesson", 0);
        }
    }

    /// Past all that greets the player there, each in a picture.
    void ReachMenu(const char* name) {
        _guest.Pause(3);
        for (int greeting = 0; greeting < MostGreetings; ++greeting) {
            TakeLessons();
            const auto findWay = [] { return std::ranges::find_if(WaysOut, Guest::SeenButton); };
            _guest.Wait("the menu",
                        [&] { return IsIn(CoreLoopState::MainMenu) || Tower() || findWay() != std::end(WaysOut); });
            if (Guest::SeenButton("BtnQuest")) return _guest.TakePicture(name);
            const auto way = findWay();
            if (SceneObject* home = Guest::ButtonOfPage(HomePage); home && Guest::IsSeen(*home)) {
                _guest.OpenPage(HomePage);    // another page is open; it has buttons of its own
            } else if (way != std::end(WaysOut)) {
                _guest.TakePicture("greeting", 0);
                _guest.Tap(*way);
            }
            _guest.Pause(2);
        }
        _guest.TakePicture("covered");
        throw Engine::Error("the menu stays covered");
    }
    /// What the buttons are called that lead on, the most welcome first.
    static constexpr const char* WaysOut[] = {"BtnCollect",  "BtnOk",   "BtnSign",   "YES, I'M SURE", "BtnClose",
                                              "BtnContinue", "BtnNext", "BtnGiveup", "BtnBack",       "BtnCloseCross"};

    Guest _guest;
    Ref<CoreLoopStateMachine> _loop;
};

}    // namespace

void PlayByItself(Engine::Runtime& runtime, Engine::Window& window) {
    std::filesystem::remove_all("pictures");    // of the last evening
    Random::Seed(1);
    const bool isForDevelopers = std::getenv("TEST_LOG");
    if (!isForDevelopers) Engine::SetTerminalLogKind(Engine::LogKind::Exception);
    std::cout << "The game plays by itself now, for some minutes, and writes pictures to pictures/." << std::endl;
    const auto sounds = Make<HeardSounds>();
    Evening evening(runtime, window, isForDevelopers);
    evening.ComeIn();
    evening.PlayMatch();
    evening.OpenChest();
    evening.LookAround();
    evening.BecomeKnown();
    evening.PlayTower();
    evening.BuyChest();
    evening.LoseConnection();
    evening.CountUp();
    if (isForDevelopers) sounds->Print();
    runtime.RequestQuit();
}
