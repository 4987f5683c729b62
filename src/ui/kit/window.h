#pragma once

#include "ui/kit/pieces.h"

namespace Kit {

/// What all windows above a page have: a veil behind them, a panel, a ribbon with the title and a button that closes
/// them. They come in softly. Without a title there is no ribbon.
struct Window {
    Ref<Image> Veil;
    Ref<Plate> Panel;
    Ref<Engine::Label> Title;
    Ref<FaceButton> BtnClose;
};
/// The box is one of the sheet in the middle of the screen.
Window AddWindow(SceneObject& root, Box box, const WindowKind& kind, std::string_view title);

/// Darkens what lies behind a window, and keeps taps from it.
Ref<Image> AddVeil(SceneObject& root);

/// The hall in the colours of a page.
void AddBackdrop(SceneObject& root, const WindowKind& kind);
/// A picture of the hall, so wide on a tall screen; on others it grows until it reaches both sides. This share of its
/// height stays where it is.
Ref<Image> AddHall(SceneObject& root, float top, float width, float fixed = 0.5f);
/// The same for any picture: its box is that for a tall screen.
void ReachSides(SceneObject& picture, SceneObject& root, float fixed = 0.5f);
/// Darkness from side to side, however broad the screen, from a height of its sheet on.
void AddDusk(SceneObject& sheet, float top, float fade, Color color);
/// Dark, so that golden light stays golden.
void AddPrizeBackdrop(SceneObject& root);

}    // namespace Kit
