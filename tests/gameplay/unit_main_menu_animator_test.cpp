/*
 * Hands inventories to the main menu animator and watches which child figure is active and what
 * its animator plays. A figure stands idle at first and must leave that state within 4.5 seconds,
 * also after the menu was switched off for a while.
 */
#include "gameplay/looks/unit_main_menu_animator.h"

#include <gtest/gtest.h>

#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"

using Game::UnitMainMenuAnimator;

namespace {

class MenuBowlerTest : public testing::Test {
protected:
    std::string Moving() const {    // what the figure that is shown does
        for (const auto& figure : _menu->Host().Children())
            if (figure->IsActive()) return figure->Find<Engine::Animator>()->Current().State;
        return "";
    }
    // Needs a figure on show, because the empty answer of Moving also differs from "Idle".
    bool GesturesWithin(float seconds) {
        return _runtime.RunUntil([this] { return Moving() != "Idle"; }, seconds);
    }

    Runtime _runtime;
    Ref<UnitMainMenuAnimator> _menu = SceneObject::Create("Menu")->Add<UnitMainMenuAnimator>();
};

TEST_F(MenuBowlerTest, ShowsOneCharacterAndKeepsTheOthers) {
    // The shoes come first and get no figure of their own, as the count of two further down shows.
    _menu->HandleInventoryUpdated({"shoes_1", "character_1"});
    const Handle<SceneObject> first = _menu->Host().Children().front();
    _menu->HandleInventoryUpdated({"character_2"});
    EXPECT_FALSE(first->IsActive());
    // Going back to a character shows its earlier figure again instead of making a third.
    _menu->HandleInventoryUpdated({"character_1"});
    EXPECT_TRUE(first->IsActive());
    EXPECT_EQ(_menu->Host().Children().size(), 2u);

    EXPECT_EQ(Moving(), "Idle");
    EXPECT_TRUE(GesturesWithin(4.5f));
}

TEST_F(MenuBowlerTest, GesturesAgainAfterTheMenuWasAway) {
    _menu->HandleInventoryUpdated({"character_1"});
    _menu->Host().SetActive(false);
    _runtime.RunFor(5);
    _menu->Host().SetActive(true);
    _menu->HandleInventoryUpdated({"character_1"});    // nothing new
    EXPECT_TRUE(GesturesWithin(4.5f));
}

}    // namespace
