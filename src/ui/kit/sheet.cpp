#include "ui/kit/sheet.h"

#include <algorithm>

namespace Kit {

namespace {

constexpr Vector2 SheetSize{1080, 1920};

class KeepsToEdge : public Component {
public:
    void OnActivated() override {
        Rectangle::On(*Host().Parent())->OnResized().Attach(Bind<&KeepsToEdge::Fit>(this));
        Fit();
    }
    void OnDeactivated() override {
        if (Host().Parent()) Rectangle::On(*Host().Parent())->OnResized().Detach(Bind<&KeepsToEdge::Fit>(this));
    }

private:
    void Fit() { Host().SetLocalScale(std::min(1.0f, Rectangle::On(*Host().Parent())->Width() / SheetSize.X)); }
};

}    // namespace

SceneObject& AddArea(SceneObject& parent, Box box, std::string name) {
    const Ref<Rectangle> area = Rectangle::Create(std::move(name), &parent);
    area->Place({0, 1}, {box.Left, -box.Top}, {box.Width, box.Height});
    return area->Host();
}

SceneObject& AddLayer(SceneObject& parent, std::string name) {
    return Rectangle::Create(std::move(name), &parent)->Host();
}

SceneObject& AddSheet(SceneObject& root, Edge edge) {
    const Ref<Rectangle> sheet = Rectangle::Create("Sheet", &root);
    sheet->Place({0.5f, edge == Edge::Top ? 1 : edge == Edge::Middle ? 0.5f : 0}, {}, SheetSize);
    sheet->Live.IsFitted = true;
    sheet->Host().Add<KeepsToEdge>();
    return sheet->Host();
}

}    // namespace Kit
