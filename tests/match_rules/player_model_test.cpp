#include <gtest/gtest.h>

#include "match_rules/records/player_components.h"
#include "match_rules/records/player_shared_model.h"
#include "match_rules/records/win_chest.h"
#include "model/entities/items.h"
#include "model/entities/offers.h"

namespace {

using namespace Shared::Messages::Models;

TEST(PlayerModel, FindsComponentsByTheirKind) {
    PlayerSharedModel model;
    EXPECT_EQ(model.GetComponent<PlayerSharedWallet>(), nullptr);
    auto wallet = Make<PlayerSharedWallet>();
    model.SetComponent(Make<PlayerSharedWallet>());
    model.SetComponent(Ref<IPlayerSharedComponent>(wallet));
    model.SetComponent(nullptr);
    EXPECT_EQ(model.GetComponent<PlayerSharedWallet>(), wallet);
    EXPECT_EQ(model.Components.Count(), 1u);

    model.Components.Set("PlayerSharedFeed", wallet);
    EXPECT_THROW(model.GetComponent<PlayerSharedFeed>(), Error);
}

TEST(PlayerModel, AnUnknownOfferGivesTheFirst) {
    PlayerSharedSpecialOffers offers;
    EXPECT_EQ(offers.GetRunningOffer("b"), nullptr);
    for (const char* id : {"a", "b"}) {
        offers.Running.Add(Make<Shared::Messages::Entities::SpecialOfferGroupEntity>());
        offers.Running[offers.Running.Count() - 1]->Id = id;
    }
    EXPECT_EQ(offers.GetRunningOffer("b")->Id, "b");
    EXPECT_EQ(offers.GetRunningOffer("c")->Id, "a");
}

TEST(PlayerModel, PassesOverItemsThatOnlyTheServerKnows) {
    using namespace Shared::Messages::Entities;
    auto ball = Make<BallItem>();
    ball->TemplateId = "ball";
    PlayerSharedInventory inventory;
    inventory.Arsenal = {nullptr, ball};
    EXPECT_EQ(inventory.GetArsenalItem("ball"), ball);
    EXPECT_EQ(inventory.GetEntitiesByType<BallItem>(ball->Type), std::vector{ball});
}

TEST(WinChest, GetsCheaperWhileItUnlocks) {
    constexpr int Now = 1'000'000;
    const struct {
        std::optional<int> SecondsAgo;
        int Takes, TakesAtFirst;
        unsigned Price;
        bool IsOpen;
    } cases[] = {
        {std::nullopt, 3600, 3600, 100, false},
        {0, 3600, 3600, 100, false},
        {910, 3600, 3600, 75, false},    // 74.7
        {3600, 3600, 3600, 0, true},
        {4000, 3600, 3600, 0, true},
        {0, 1800, 3600, 50, false},    // sped up
        {0, 0, 0, 0, true},            // a kind without a time
    };
    for (const auto& c : cases) {
        WinChest chest;
        chest.OpenPrice = 100;
        chest.State = Shared::Messages::WinChests::Template::WinChestState::UnlockStarted;
        chest.UnlockTimeInSeconds = c.Takes;
        chest.ChestUnlockTimeInSeconds = c.TakesAtFirst;
        if (c.SecondsAgo) chest.StartTimestamp = Now - *c.SecondsAgo;
        EXPECT_EQ(chest.GetUnlockPrice(Now), c.Price) << c.Takes;
        EXPECT_EQ(chest.Opened(Now), c.IsOpen) << c.Takes;
    }
}

}    // namespace
