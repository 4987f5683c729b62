#pragma once

#include <string>

#include "engine/ui/layout.h"
#include "ui/framework/generated/fields.h"
#include "ui/framework/generated/theme.h"

namespace UISystem {

// What the elements of generated views look like, each on an object that has its component already.

/// Sizes of the elements in one kind of surroundings.
struct Measures {
    Vector2 Button, Picture;
    float Text, SmallText, BarHeight, ListHeight;
    bool IsSmall = false, IsCell = false, IsRow = false;
};
inline constexpr Measures InWindow{{300, 116}, {160, 160}, Theme::TextSize, Theme::SmallSize, 56, 900};
inline constexpr Measures InBar{{180, 110}, {110, 110}, 30, 26, 40, 100, true};
inline constexpr Measures InBlock{{210, 92}, {112, 112}, 32, 26, 40, 400, true};
inline constexpr Measures InTile{{210, 92}, {112, 112}, 32, 26, 40, 400, true, true};
inline constexpr Measures InRow{{210, 92}, {112, 112}, 34, 28, 42, 400, true, true, true};

void LookLikePicture(SceneObject& object, Vector2 size);
/// With a sign for what its name speaks of: beside the caption, or above it.
void LookLikeButton(SceneObject& object, const std::string& text, Vector2 size, float letters, bool hasSignAbove);
void LookLikeCornerButton(SceneObject& object);
void LookLikeBar(SceneObject& object, const std::string& text, float height);
void LookLikeToggle(SceneObject& object, const std::string& text, float letters);
void LookLikeInput(SceneObject& object, const std::string& text, float letters);
/// In a well of the panel that it lies on.
void LookLikeList(SceneObject& object, const Field::Wishes& wish, Vector2 size, const Kit::Tone& panel);
void LookLikeTabs(SceneObject& object, const Field::Wishes& wish);
void LookLikeQuestionMark(SceneObject& object);
/// A small tag, so that one sees whether the game has switched the object on.
void LookLikeTag(SceneObject& object, const std::string& text, Vector2 size);

// To put them together.
SceneObject& AddChild(SceneObject& parent, std::string name);
Ref<Engine::Stack> AddStack(SceneObject& object, Engine::Stack::Axis along, float spacing = Theme::Gap);
/// What the object asks of the row or column that it stands in.
Ref<Engine::LayoutElement> Wants(SceneObject& object, Vector2 size, Vector2 freeShare = {});
void KeepOwnPlace(SceneObject& object);

}    // namespace UISystem
