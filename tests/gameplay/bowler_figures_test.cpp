#include "gameplay/looks/bowler_figures.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/render/drawn.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"
#include "gameplay/looks/unit_animator.h"

// While only the ball is to be seen, no arm or leg may stay behind.
TEST(BowlerFigures, BodyAndHeadAreAllThereIsToSee) {
    Runtime runtime;
    for (const char* id : {"character_1", "character_2", "character_3"}) {
        const auto figure = Catalogue::Load<Template>(BowlerFigures::PathOf(id))->Create();
        const auto parts = figure->Find<Game::CharacterRoot>();
        const auto shown = [&] {
            const auto models = figure->FindAllBelow<Engine::Model>();
            return std::ranges::count_if(models, [](const auto& model) { return model->IsLive(); });
        };
        const auto all = shown();
        EXPECT_GE(all, 11);
        parts->HeadVisual->SetActive(false);
        parts->BodyVisual->SetActive(false);
        EXPECT_EQ(shown(), 0);

        figure->SetActive(false);
        parts->HeadVisual->SetActive(true);
        parts->BodyVisual->SetActive(true);
        figure->SetActive(true);
        EXPECT_EQ(shown(), all);
    }
}
