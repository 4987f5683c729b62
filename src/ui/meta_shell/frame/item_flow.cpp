#include "ui/meta_shell/frame/item_flow.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/time.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"

namespace UISystem {

namespace {

constexpr int ItemCount = 12;
constexpr float SecondsApart = 0.05f, FlightSeconds = 0.6f, Side = 76, Spread = 130;

Vector3 CenterOf(SceneObject& object) {
    const Ref<Rectangle> rectangle = object.Find<Rectangle>();
    return rectangle ? rectangle->WorldCenter() : object.Position();
}

}    // namespace

// ---- The view ----

void ItemFlowView::LayOut(SceneObject& root) {
    for (int i = 0; i < ItemCount; ++i) {
        const Ref<Engine::Image> item = Kit::AddPicture(root, {0, 0, Side, Side}, "UI/Icons/silver");
        Rectangle::On(item->Host())->SetPivot({0.5f, 0.5f});
        item->Host().SetActive(false);
        Items.push_back(item);
    }
    Sound = Kit::AddArea(root, {}, "Sound").Add<SoundBehaviour>();
}

void ItemFlowView::Fly(Vector3 from, Vector3 to, const Ref<Picture>& sheet, int cycles) {
    _from = from;
    _to = to;
    _time = 0;
    _cycles = cycles;
    _pictures.clear();
    const float side = float(cycles > 0 ? sheet->Height : sheet->Width), height = float(sheet->Height);
    for (float left = 0; left < float(sheet->Width); left += side)
        _pictures.push_back(Make<Sprite>(sheet, Rect{{left, 0}, {left + side, height}}));
}

/// Each item first springs aside, then falls faster and faster towards its end.
void ItemFlowView::Update() {
    if (_time < 0) return;
    const float before = _time;
    _time += Time::FrameSeconds();
    const float scale = Host().Scale().X;
    for (int i = 0; i < ItemCount; ++i) {
        const float share = (_time - SecondsApart * float(i)) / FlightSeconds;
        Items[i]->Host().SetActive(share > 0 && share < 1);
        if (share <= 0 || share >= 1) continue;
        const float turns = share * float(std::max(_cycles, 1)) + 0.37f * float(i);    // each begins elsewhere
        Items[i]->SetSource(_pictures[std::size_t(turns * float(_pictures.size())) % _pictures.size()]);
        const float angle = 2.4f * float(i), aside = Spread * scale * std::sin(3.1416f * std::sqrt(share));
        Items[i]->Host().SetPosition(_from + (_to - _from) * (share * share) +
                                     Vector3{std::cos(angle) * aside, std::sin(angle) * aside, 0});
    }
    constexpr float Last = FlightSeconds + SecondsApart * (ItemCount - 1);
    if (before < FlightSeconds && _time >= FlightSeconds) OnFirstArrived.Raise();
    if (_time < Last) return;
    _time = -1;
    OnAllArrived.Raise();
}

// ---- The controller ----

void ItemFlowController::OnWindowDidShow() {
    Listen(Shown().OnFirstArrived, Bind<&ItemFlowController::HandleFirst>(this));
    Listen(Shown().OnAllArrived, Bind<&ItemFlowController::HandleEnd>(this));
}

void ItemFlowController::HandleFirst() {
    if (_end) Kit::Pop(*_end);
    OnFlowFirstReachEnd.Raise();
}

void ItemFlowController::Play(SceneObject* start, SceneObject* end, FlowType type, SoundTypes sound) {
    ItemFlowView& view = Shown();
    _end = end;
    const Vector3 middle = CenterOf(view.Host());
    const VisualItemFlowConfig& looks = *Game::LocalConfigHolder::Default()->VisualItemFlowConfig;
    const int cycles = looks.UseTextureSheetForType(type) ? looks.TextureSheetCyclesForType(type) : 0;
    view.Fly(start ? CenterOf(*start) : middle, end ? CenterOf(*end) : middle,
             looks.GetMaterialForType(type)->MainTexture(), cycles);
    if (sound != SoundTypes::None) view.Sound->Play(sound, false);
}

namespace {
const RegisterWindow<ItemFlowController, ItemFlowView> window{Leaves::AtOnce};
}

}    // namespace UISystem
