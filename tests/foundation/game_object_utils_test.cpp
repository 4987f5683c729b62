/*
 * Checks helpers that look up, create and copy things in a small object tree: the path of an
 * object, the nearest animation player above it, a component of which one is enough, and the
 * values of a component. Each test has its own Runtime.
 */
#include "foundation/resources/game_object_utils.h"

#include <gtest/gtest.h>

#include "engine/scene/runtime.h"

using namespace Utils::GameObjectUtils;

TEST(GameObjectUtils, FindWhatBelongsToAnObject) {
    Runtime game;
    const Ref<SceneObject> lane = SceneObject::Create("Lane"), pin = lane->AddChild("Deck")->AddChild("Pin");
    EXPECT_EQ(GetGameObjectPath(*pin), "/Lane/Deck/Pin");

    Ref<SceneObject> root;
    Ref<Engine::ClipPlayer> player;
    GetGameObjectAnimationRoot(root, player, *pin);
    // Both results stay null while no parent has a player; once Lane gets one, it is found from
    // two levels below.
    EXPECT_FALSE(root || player);
    lane->Add<Engine::ClipPlayer>();
    GetGameObjectAnimationRoot(root, player, *pin);
    EXPECT_TRUE(root == lane && player);

    // The existing player is returned and the name ignored. After it is destroyed a new host is
    // made, named after the type because the given name is empty.
    EXPECT_EQ(CreateOrGetSingletonBehaviour<Engine::ClipPlayer>("Another"), player);
    DestroyGameObject(*lane);
    game.RunFrame();
    EXPECT_EQ(CreateOrGetSingletonBehaviour<Engine::ClipPlayer>("")->Host().Name(), "ClipPlayer");
}

namespace {
struct Mark : Component {
    int Number = 0;
};
struct LargeMark : Mark {};
}    // namespace

TEST(GameObjectUtils, CopiesWhatAComponentHoldsButNotItsPlace) {
    Runtime game;
    const Ref<SceneObject> first = SceneObject::Create("First"), second = SceneObject::Create("Second");
    const Ref<Mark> from = first->Add<Mark>(), to = second->Add<Mark>();
    from->Number = 7;
    CopyComponentValues(*to, *from);
    EXPECT_EQ(to->Number, 7);
    EXPECT_EQ(&to->Host(), second.Get());
    // Both arguments pass as Mark, so it is the actual type, LargeMark against Mark, that must be
    // compared at run time.
    EXPECT_THROW(CopyComponentValues<Mark>(*first->Add<LargeMark>(), *from), Engine::Error);
}
