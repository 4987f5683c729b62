#include "pve_tutorial/tower/tower_choose_screen.h"

#include <algorithm>

#include "common/constants.h"
#include "common/vocabulary.h"
#include "engine/animation/tween.h"
#include "foundation/config/settings.h"
#include "foundation/util/ui_utils.h"
#include "gameplay/looks/visual_configs.h"
#include "model/configs/match/fame_levels.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "pve_tutorial/fame_progress.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"

using namespace Kit;
using namespace Shared::Messages::Configs;

namespace UISystem {

namespace {

constexpr int TowerCount = 3;
constexpr std::string_view Titles[TowerCount] = {Game::Vocabulary::TOWER_1_NAME, Game::Vocabulary::TOWER_2_NAME,
                                                 Game::Vocabulary::TOWER_3_NAME};
constexpr float Ground = 1392, FirstTower = 190, BetweenTowers = 350;    // on the sheet

}    // namespace

// ---- Button and light ----

void TowerSelectButton::Setup(const Text& pveLevelId, bool isActive) {
    PVELevelID = pveLevelId;
    SetActive(isActive);
}

void TowerSelectButton::SetActive(bool isActive) {
    SetEnable(isActive);
    ObjectForLockedState->SetActive(!isActive);
}

void TowerSelector::SetupSelector(int order, int stageCount) {
    constexpr float FillSeconds = 0.15f, BelowGround = 144;
    if (order == _currentSelected && stageCount == _stageCount) return;
    _currentSelected = order;
    _stageCount = stageCount;
    const float height = PVETower::HeightOf(stageCount) * Game::Constants::PVE_TOWER_SMALL_SIZE_SCALE + TopOffset;
    Rectangle& place = *Rectangle::On(Host());
    place.SetPivot({0.5f, 0});
    place.SetSizeDelta({336, height});
    place.SetAnchoredPosition({FirstTower + BetweenTowers * float(order - 1), -Ground - BelowGround});
    const Ref<Engine::Plate> light = Host().Find<Engine::Plate>();
    light->SetFill(ImageFill::FromBottom);
    light->SetFillAmount(0);
    Engine::Plate* const filled = light.Get();
    TweenValue<float>(
        filled, [filled] { return filled->FillAmount(); }, [filled](float amount) { filled->SetFillAmount(amount); }, 1,
        FillSeconds)
        ->Play();
}

// ---- Layout ----

void TowerChooseScreenView::LayOut(SceneObject& root) {
    LayOutSky(root);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    PlateStyle light = Flat(52, Gold.Top.WithAlpha(0), Gold.Middle.WithAlpha(0.8f));
    light.Middle = Gold.Top.WithAlpha(0.4f);
    light.Inside = {{Color::FromHex(0xffe9a6), 0, 0, 6}};
    Selector = AddPlate(sheet, {}, std::move(light))->Host().Add<TowerSelector>();
    for (int order = 1; order <= TowerCount; ++order) LayOutTower(sheet, order);

    LblActivityName = AddRibbon(sheet, {220, 70, 640, 132}, Pink, "");
    BtnBack = AddSignButton(sheet, {36, 90, 96, 92}, Blue, "UI/Icons/arrow_left");
    AddGlow(sheet, {120, 1560, 840, 360}, Green.Middle, 0.4f);
    BtnPlay = AddPlayButton(sheet, {230, 1630, 620, 184}, Green, "PLAY");
    BtnDebugUnlockAll = AddButton(sheet, {770, 1850, 280, 60}, Grey, "Unlock all");
}

namespace {

/// With craters, and the three holes of a ball.
void AddMoon(SceneObject& sheet, Box box) {
    PlateStyle light = Flat(box.Width / 2, Color::FromHex(0xfffdf2), Color::FromHex(0xffb98a));
    light.Middle = Color::FromHex(0xffe9c2);
    SceneObject& moon = AddPlate(sheet, box, std::move(light))->Host();
    const auto addHollow = [&](Vector2 middle, float radius, Color color, float depth) {
        PlateStyle hollow = Flat(radius, color, Lerp(color, Color::FromHex(0xffe9c2), 0.4f));
        hollow.Inside = {{Color::FromHex(0x8a4a5a, 0.5f), depth}};
        AddPlate(moon, {middle.X - radius, middle.Y - radius, 2 * radius, 2 * radius}, std::move(hollow));
    };
    constexpr Color crater = Color::FromHex(0xf6d3ab), hole = Color::FromHex(0x7a3f62);
    for (const auto& [x, y, radius] :
         {Vector3{130, 150, 46}, {96, 262, 24}, {210, 330, 58}, {330, 386, 30}, {392, 296, 40}, {206, 66, 22}})
        addHollow({x, y}, radius, crater, 5);
    for (const auto& [x, y, radius] : {Vector3{268, 134, 24}, {336, 150, 24}, {290, 206, 28}})
        addHollow({x, y}, radius, hole, 9);
}

}    // namespace

void TowerChooseScreenView::LayOutSky(SceneObject& root) {
    AddLayer(root, "Sky").Add<Image>([](Image& sky) {
        Engine::Gradient colors;
        colors.Colors = {{0, Color::FromHex(0x140b2b)},
                         {0.26f, Color::FromHex(0x230b48)},
                         {0.38f, Color::FromHex(0x7a2270)},
                         {0.64f, Color::FromHex(0x2b1266)},
                         {1, Color::FromHex(0x120a35)}};
        sky.SetColors(std::move(colors));
        sky.SetHitTarget(true);
    });
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    AddGlow(sheet, {-60, -60, 1200, 1200}, Violet.Middle, 0.5f);
    AddGlow(sheet, {180, 170, 720, 720}, Color::FromHex(0xffd9a0), 0.5f);
    AddMoon(sheet, {300, 290, 480, 480});
    for (const float screen : {-2.0f, -1.0f, 0.0f, 1.0f, 2.0f})
        AddPicture(sheet, {1080 * screen, 788, 1080, 601}, "UI/Fame/city");
    AddDusk(sheet, 1240, 210, Color::FromHex(0x140b2b));
}

void TowerChooseScreenView::LayOutTower(SceneObject& sheet, int order) {
    constexpr Vector2 size{288, 92};
    const float middle = FirstTower + BetweenTowers * float(order - 1);
    const Ref<PVETower> tower = PVETower::Add(sheet, {middle, Ground});
    ComeIn(tower->Host(), Way::ShootsUp, 0.04f * float(order));
    Towers.push_back(tower);

    constexpr float BelowGround = 26, Highest = 800;
    SceneObject& object = AddArea(sheet, {middle - size.X / 2, Ground + BelowGround, size.X, size.Y}, "Choice");
    object.Add<Touchable>();
    // A tap on the tower itself chooses it, too.
    AddArea(object, {0, -BelowGround - Highest, size.X, Highest}, "Tower").Add<Touchable>();
    const Ref<TowerSelectButton> button = object.Add<TowerSelectButton>();
    button->Face = AddPlate(object, {0, 0, size.X, size.Y}, {});
    const Tone tone = TowerTone(order);
    button->Dress(tone, SmallButtonRelief);
    button->Caption =
        AddText(button->Face->Host(), {54, 0, size.X - 108, size.Y - 4}, Titles[order - 1], Letters::Head, tone);
    button->Caption->SetSize(38);
    button->ObjectForLockedState = &AddPicture(button->Face->Host(), {10, 24, 38, 38}, "UI/Icons/lock")->Host();
    BtnTowers.push_back(button);
}

// ---- The screen ----

TowerChooseScreenController::TowerChooseScreenController(const Ref<Client::Services>& services,
                                                         const Ref<FameStep>& fameStep, std::int32_t fameLevelId)
    : _services(services),
      _fameStep(fameStep),
      _fameLvlID(fameLevelId),
      _pVELevelConfig(Client::ConfigLocator::GetTypedConfig<PVELevelConfig>()) {}

void TowerChooseScreenController::OnWindowDidShow() {
    TowerChooseScreenView& view = Shown();
    Listen(view.BtnBack->Command().OnClick(), Bind<&TowerChooseScreenController::HandleBack>(this));
    Listen(view.BtnPlay->Command().OnClick(), Bind<&TowerChooseScreenController::HandlePlay>(this));
    SetupTowers();
    for (const auto& button : view.BtnTowers)
        Listen(button->Command().OnClick(), Bind<&TowerChooseScreenController::HandleTower>(this));
    const bool isDebug = Settings::IsDebugUIEnable();
    view.BtnDebugUnlockAll->Host().SetActive(isDebug);
    if (isDebug)
        Listen(view.BtnDebugUnlockAll->Command().OnClick(), Bind<&TowerChooseScreenController::HandleUnlockAll>(this));

    const auto* level = Game::LocalConfigHolder::Default()->VisualFameLevelConfig->GetFameLvlData(_fameLvlID);
    const auto* step = level ? level->GetStepData(_fameStep->FameStepId) : nullptr;
    view.LblActivityName->SetText(step ? UIUtils::GetUpperString(step->Title) : "");
}

void TowerChooseScreenController::SetupTowers() {
    bool passed[TowerCount + 1] = {true};    // before the first one there is none to pass
    for (int order = 1; order <= TowerCount; ++order) {
        const Text id = _fameStep->GetLvlIDByOrder(order);
        const auto level = _pVELevelConfig ? _pVELevelConfig->GetPveLevel(id) : nullptr;
        passed[order] = PVE::IsTowerWon(*_services->Player, _fameLvlID, _fameStep->FameStepId, id);
        Shown().BtnTowers[order - 1]->Setup(id, passed[order - 1]);
        PVETower& tower = *Shown().Towers[order - 1];
        tower.Host().SetActive(level.Get() != nullptr);
        if (!level) {
            LogWarning("towers", "there is no tower ", id);
            continue;
        }
        tower.SetupTower(*level, _fameLvlID, *_services->Templates, *_services->Player, !passed[order]);
        tower.UpdateTowerType(order);
        tower.ViewTransition(0);
    }
    Select(passed[2] ? 3 : passed[1] ? 2 : 1);
}

void TowerChooseScreenController::Select(int order) {
    _selectedPVELevelID = Shown().BtnTowers[order - 1]->PVELevelID;
    const auto level = _pVELevelConfig ? _pVELevelConfig->GetPveLevel(_selectedPVELevelID) : nullptr;
    if (level) Shown().Selector->SetupSelector(order, static_cast<int>(level->Frames.OrEmpty().size()));
}

void TowerChooseScreenController::HandleTower(UIButton& button) {
    const auto& buttons = Shown().BtnTowers;
    const auto pressed = std::ranges::find_if(buttons, [&](const auto& other) { return other.Get() == &button; });
    Select(static_cast<int>(pressed - buttons.begin()) + 1);
}

void TowerChooseScreenController::HandlePlay(UIButton&) {
    if (OnPlayClicked) OnPlayClicked(_fameLvlID, _fameStep->FameStepId, _selectedPVELevelID);
}
void TowerChooseScreenController::HandleBack(UIButton&) { WindowsPool::Instance().HideWindow(this); }
void TowerChooseScreenController::HandleUnlockAll(UIButton&) {
    for (const auto& button : Shown().BtnTowers) button->SetActive(true);
}

namespace {
const RegisterWindow<TowerChooseScreenController, TowerChooseScreenView> window;
}

}    // namespace UISystem
