#include "ui/store/chests/chest_open_cards.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/tween.h"
#include "model/entities/chest_templates.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/movement.h"
#include "ui/store/arsenal/arsenal_item_window.h"
#include "ui/store/arsenal/item_card.h"
#include "ui/store/chests/shop_buy_window.h"
#include "ui/store/store/shop_item_cell.h"

using namespace Kit;

namespace UISystem {

namespace {

constexpr Vector2 LargestCard{420, 500};
constexpr Vector2 Gap{24, 32};

struct Grid {
    int Columns = 1;
    float CardWidth = 0;
};

/// With cards as large as the area allows, in long lines rather than in many.
Grid GridFor(int count, Vector2 area) {
    Grid best;
    for (int columns = 1; columns <= count; ++columns) {
        const int lines = (count + columns - 1) / columns;
        const float across = (area.X + Gap.X) / float(columns) - Gap.X, down = (area.Y + Gap.Y) / float(lines) - Gap.Y;
        const float width = std::min({LargestCard.X, across, down * LargestCard.X / LargestCard.Y});
        if (width >= best.CardWidth) best = {columns, width};
    }
    return best;
}

class JumpsOut : public Movement {
public:
    Vector2 From;    // its place

private:
    void Show(float seconds) override {
        constexpr float Seconds = 0.4f;
        const float share = Engine::Clamp01(seconds / Seconds);
        Shift = From * (1 - Engine::Eased(Ease::OutCubic, share));
        Size = Engine::Mix(0.15f, 1, Engine::Eased(Ease::OutBack, share));
        Alpha = seconds > 0 ? 1 : 0;
    }
};

}    // namespace

Ref<ChestOpenCards> ChestOpenCards::Add(SceneObject& parent, Box box) {
    return AddArea(parent, box, "Cards").Add<ChestOpenCards>();
}

void ChestOpenCards::Setup(const Ref<Client::Services>& services, const std::vector<WonThing>& things, bool showCount) {
    _services = services;
    for (const auto& card : _cards) card->Host().DestroyNow();
    _cards.clear();
    if (things.empty()) return;

    const Vector2 area = Rectangle::On(Host())->Size();
    const int count = int(things.size());
    const auto [columns, width] = GridFor(count, area);
    constexpr float Usual = 312, Above = 0.35f;    // width; share of the room that is left
    const Vector2 size{width, width * LargestCard.Y / LargestCard.X}, gap = Gap * std::max(1.0f, width / Usual),
                                                                      step = size + gap;
    const int lines = (count + columns - 1) / columns;
    const float top = std::max(0.0f, (area.Y - float(lines) * step.Y + gap.Y) * Above);
    for (int i = 0; i < count; ++i) {
        const int line = i / columns, inLine = std::min(columns, count - line * columns);
        const float left = (area.X - float(inLine) * step.X + gap.X) / 2;
        const Box place{left + float(i % columns) * step.X, top + float(line) * step.Y, size.X, size.Y};
        const Ref<ChestOpenItemCard> card = ChestOpenItemCard::Add(Host(), place, showCount);
        const float delay = 0.1f + float(i) * 0.04f;
        if (Source)
            card->Host().Add<JumpsOut>([&](JumpsOut& jump) {
                const Vector2 way = *Source - Vector2{place.Left + size.X / 2, place.Top + size.Y / 2};
                jump.From = {way.X, -way.Y};
                jump.DelaySeconds = delay;
            });
        else
            ComeIn(card->Host(), Way::PopsUp, delay);
        card->Show(*services, things[std::size_t(i)]);
        card->Item->OnCellClicked.Attach(Bind<&ChestOpenCards::OnItmCellTapped>(this));
        card->Shop->OnBuyBtnClicked.Attach(Bind<&ChestOpenCards::OnChestCellTapped>(this));
        _cards.push_back(card);
    }
}

void ChestOpenCards::OnItmCellTapped(const Text& id) {
    const auto card =
        std::ranges::find_if(_cards, [&id](const auto& known) { return known->Data() && known->Data()->Id() == id; });
    if (card == _cards.end()) return;
    // For information only: it neither buys nor upgrades.
    const auto window = Make<ArsenalItemController>(
        _services->Without(&Client::Services::Network)->Without(&Client::Services::Analytics),
        ArsenalItemController::Source::Arsenal);
    WindowsPool::Instance().ShowWindow(window, Layer);
    window->SetupItem((*card)->Data(), false);
}

void ChestOpenCards::OnChestCellTapped(const Text& id) {
    using Shared::Messages::Entities::Templates::ChestTemplate;
    const auto chest = _services->Templates->GetCastedTemplateById<ChestTemplate>(id);
    if (!chest) return;
    const auto window = Make<ShopBuyWindowController>(_services);
    WindowsPool::Instance().ShowWindow(window, Layer);
    window->Setup(chest, nullptr, nullptr, _services->Player->LastUnlockerRoomId.Get(),
                  ShopBuyWindowController::PopupState::QuestChestInfo);
}

}    // namespace UISystem
