#pragma once

#include "engine/animation/tween.h"
#include "engine/ui/label.h"
#include "engine/ui/plate.h"
#include "gameplay/looks/visual_configs.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/sheet.h"

namespace UISystem {

/// Marks the player's place on the road and carries the number of his followers. Its home is beside the road; one cell
/// at a time borrows it.
class SponsorActivitiesCar : public Component {
public:
    static constexpr float Length = 176;

    static Ref<SponsorActivitiesCar> Add(SceneObject& home);

    void PlaceCar(SceneObject& newRoot, std::int64_t followers);
    void ReturnCar();
    void RollFrom(float below);    // units on the road, to where it has been placed

private:
    void LayOut();

    Handle<SceneObject> _initialRoot;
    Handle<Engine::Label> _lblFollowers;
    Ref<Engine::ValueTween<float>> _rolling;
};

/// The lane that all cells continue, from one to the next.
class RoadSurface : public Engine::Graphic {
public:
    float Start = 0;    // of this piece on the whole road, in units

    void Paint(const Engine::Painting& painting) override;

private:
    Ref<Sprite> _wood;
};

/// What the cells of the road have in common: a piece of the lane at their left. What lies behind the player is lit.
class RoadCell : public UIScrollViewCell {
public:
    static constexpr float Width = 1080;
    static constexpr float Beside = 2000;    // the ground goes on so far at both sides, for broad screens

    void PlaceCar(SponsorActivitiesCar& car, std::int64_t playerFollowers);

protected:
    void LayOutRoad(SceneObject& root, float height, float beyondBelow = 0, float beyondAbove = 0);
    void ShowRoad(float start, float fill, float lightFrom = 0);

    /// A sign on the lane; golden once it has been reached. The car, so far above the cell's foot, covers none: it
    /// makes way forwards until then, and backwards after.
    static Handle<Engine::Label> AddSign(SceneObject& root, Kit::Box box);
    void ShowSign(const Handle<Engine::Label>& sign, std::int32_t followers, float shareOfCell, float car);

private:
    Handle<RoadSurface> _surface;
    Handle<Rectangle> _rtFillProgress, _ahead, _carPlace;
};

/// Pictures and things beside the road. They stand as long as their cell is shown.
class SponsorActivitiesHelper {
public:
    void ShowDecors(SceneObject& holder, const std::vector<FameDecorVisualData>& decors);
    void HideDecors();

private:
    std::vector<Handle<SceneObject>> _spawned;
    bool _isDecorShowed = false;
};

}    // namespace UISystem
