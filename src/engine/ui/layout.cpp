#include "engine/ui/layout.h"

#include <algorithm>

#include "engine/scene/runtime.h"
#include "engine/ui/label.h"

namespace Engine {

namespace {

/// The live T of an object, or none.
template <class T>
T* LiveOn(const SceneObject& object) {
    const Ref<T> found = object.Find<T>();
    return found && found->IsEnabled() ? found.Get() : nullptr;
}

bool TakesRoom(const SceneObject& object);

std::vector<Rectangle*> RowOf(const SceneObject& object) {
    std::vector<Rectangle*> elements;
    for (const Ref<SceneObject>& child : object.Children()) {
        if (!TakesRoom(*child)) continue;
        if (const Ref<Rectangle> rectangle = child->Find<Rectangle>()) elements.push_back(rectangle.Get());
    }
    return elements;
}

bool TakesRoom(const SceneObject& object) {
    if (!object.IsActiveSelf()) return false;
    const LayoutElement* element = LiveOn<LayoutElement>(object);
    if (element && element->IsIgnored) return false;
    const Stack* stack = LiveOn<Stack>(object);
    return !stack || !stack->HidesWhenEmpty || !RowOf(object).empty();
}

float WantedWidth(const Rectangle& rectangle);
float WantedHeight(const Rectangle& rectangle, float width);

struct Cell {
    Rectangle* Element = nullptr;
    Vector2 Size;
};
using Line = std::vector<Cell>;

float LengthOf(const Line& line, float spacing) {
    float length = -spacing;
    for (const Cell& cell : line) length += cell.Size.X + spacing;
    return std::max(0.0f, length);
}

/// Widths of a row that has so much room: free room goes out by share; with too little everybody gives
/// in proportion, down to its least width.
void FitLine(Line& line, float spacing, float room) {
    const float free = room - LengthOf(line, spacing);
    float shares = 0, givable = 0;
    const auto leastOf = [](const Cell& cell) {
        const LayoutElement* element = LiveOn<LayoutElement>(cell.Element->Host());
        return element && element->Least.X >= 0 ? std::min(element->Least.X, cell.Size.X) : 0;
    };
    const auto shareOf = [](const Cell& cell) {
        const LayoutElement* element = LiveOn<LayoutElement>(cell.Element->Host());
        return element ? element->FreeShare.X : 0;
    };
    for (const Cell& cell : line) {
        shares += shareOf(cell);
        givable += cell.Size.X - leastOf(cell);
    }
    for (Cell& cell : line) {
        if (free > 0 && shares > 0) cell.Size.X += free * shareOf(cell) / shares;
        if (free < 0 && givable > 0) cell.Size.X -= std::min(1.0f, -free / givable) * (cell.Size.X - leastOf(cell));
    }
}

std::vector<Line> LinesOf(const SceneObject& object, const Stack& stack, float room) {
    std::vector<Line> lines;
    for (Rectangle* element : RowOf(object)) {
        const float width = WantedWidth(*element);
        const bool isFull = stack.Wraps && !lines.empty() &&
                            LengthOf(lines.back(), stack.Spacing) + stack.Spacing + width > room + 0.5f;
        if (lines.empty() || isFull) lines.emplace_back();
        lines.back().push_back({element, {width, 0}});
    }
    for (Line& line : lines) {
        FitLine(line, stack.Spacing, room);
        for (Cell& cell : line) cell.Size.Y = WantedHeight(*cell.Element, cell.Size.X);
    }
    return lines;
}

float HeightOf(const Line& line) {
    float height = 0;
    for (const Cell& cell : line) height = std::max(height, cell.Size.Y);
    return height;
}

float WidthInColumn(const Rectangle& element, const Stack& stack, float room) {
    return stack.StretchesAcross ? room : std::min(room, WantedWidth(element));
}

float ContentWidth(const SceneObject& object, const Stack& stack) {
    float width = 0;
    const std::vector<Rectangle*> elements = RowOf(object);
    for (const Rectangle* element : elements) {
        const float wanted = WantedWidth(*element);
        width = stack.Along == Stack::Axis::Row ? width + wanted : std::max(width, wanted);
    }
    if (stack.Along == Stack::Axis::Row && !elements.empty()) width += stack.Spacing * (elements.size() - 1);
    return width + stack.Inner.Total().X;
}

float ContentHeight(const SceneObject& object, const Stack& stack, float width) {
    const float room = width - stack.Inner.Total().X;
    float height = 0;
    int count = 0;
    if (stack.Along == Stack::Axis::Row) {
        for (const Line& line : LinesOf(object, stack, room)) {
            height += HeightOf(line);
            ++count;
        }
    } else {
        for (const Rectangle* element : RowOf(object)) {
            height += WantedHeight(*element, WidthInColumn(*element, stack, room));
            ++count;
        }
    }
    return height + stack.Spacing * std::max(0, count - 1) + stack.Inner.Total().Y;
}

/// What an element needs by its content; its present size when nothing tells.
float WantedWidth(const Rectangle& rectangle) {
    const SceneObject& object = rectangle.Host();
    const LayoutElement* element = LiveOn<LayoutElement>(object);
    const float least = element ? std::max(0.0f, element->Least.X) : 0;
    if (element && element->Wanted.X >= 0) return std::max(least, element->Wanted.X);
    if (const Stack* stack = LiveOn<Stack>(object)) return std::max(least, ContentWidth(object, *stack));
    if (const Label* label = LiveOn<Label>(object)) return std::max(least, label->PreferredSize().X);
    if (element && element->Least.X >= 0) return least;
    return rectangle.Width();
}

float WantedHeight(const Rectangle& rectangle, float width) {
    const SceneObject& object = rectangle.Host();
    const LayoutElement* element = LiveOn<LayoutElement>(object);
    const float least = element ? std::max(0.0f, element->Least.Y) : 0;
    if (element && element->Wanted.Y >= 0) return std::max(least, element->Wanted.Y);
    if (const Stack* stack = LiveOn<Stack>(object)) return std::max(least, ContentHeight(object, *stack, width));
    if (const Label* label = LiveOn<Label>(object)) return std::max(least, label->PreferredSize(width).Y);
    if (element && element->Least.Y >= 0) return least;
    return rectangle.Height();
}

void PlaceAt(Rectangle& element, Vector2 fromUpperLeft, Vector2 size) {
    element.SetAnchors({0, 1});
    element.SetSizeDelta(size);
    const Vector2 pivot = element.Pivot();
    element.SetAnchoredPosition({fromUpperLeft.X + size.X * pivot.X, -fromUpperLeft.Y - size.Y * (1 - pivot.Y)});
}

void ArrangeRow(const SceneObject& object, const Stack& stack, Vector2 size) {
    const float room = size.X - stack.Inner.Total().X;
    const std::vector<Line> lines = LinesOf(object, stack, room);
    float height = -stack.Spacing;
    for (const Line& line : lines) height += HeightOf(line) + stack.Spacing;
    const float freeBelow = size.Y - stack.Inner.Total().Y - std::max(0.0f, height);
    float top = stack.Inner.Top + (lines.size() == 1 && stack.StretchesAcross ? 0 : freeBelow * (1 - stack.Align.Y));
    for (const Line& line : lines) {
        const float lineHeight =
            lines.size() == 1 && stack.StretchesAcross ? size.Y - stack.Inner.Total().Y : HeightOf(line);
        float left = stack.Inner.Left + (room - LengthOf(line, stack.Spacing)) * stack.Align.X;
        for (const Cell& cell : line) {
            const float own = stack.StretchesAcross ? lineHeight : cell.Size.Y;
            PlaceAt(*cell.Element, {left, top + (lineHeight - own) * (1 - stack.Align.Y)}, {cell.Size.X, own});
            left += cell.Size.X + stack.Spacing;
        }
        top += lineHeight + stack.Spacing;
    }
}

void ArrangeColumn(const SceneObject& object, const Stack& stack, Vector2 size) {
    const float room = size.X - stack.Inner.Total().X;
    const std::vector<Rectangle*> elements = RowOf(object);
    std::vector<Vector2> sizes;
    float height = elements.empty() ? 0 : stack.Spacing * (elements.size() - 1), shares = 0;
    for (const Rectangle* element : elements) {
        const float width = WidthInColumn(*element, stack, room);
        sizes.push_back({width, WantedHeight(*element, width)});
        height += sizes.back().Y;
        if (const LayoutElement* wish = LiveOn<LayoutElement>(element->Host())) shares += wish->FreeShare.Y;
    }
    const float free = size.Y - stack.Inner.Total().Y - height;
    float top = stack.Inner.Top + (shares > 0 ? 0 : std::max(0.0f, free) * (1 - stack.Align.Y));
    for (std::size_t i = 0; i < elements.size(); ++i) {
        const LayoutElement* wish = LiveOn<LayoutElement>(elements[i]->Host());
        if (wish && wish->FreeShare.Y > 0)
            sizes[i].Y = std::max({0.0f, wish->Least.Y, sizes[i].Y + free * wish->FreeShare.Y / shares});
        PlaceAt(*elements[i], {stack.Inner.Left + (room - sizes[i].X) * stack.Align.X, top}, sizes[i]);
        top += sizes[i].Y + stack.Spacing;
    }
}

/// Height that elements with a share of the free room can do without.
float GivableHeight(const SceneObject& object, float width) {
    float givable = 0;
    for (const Rectangle* element : RowOf(object)) {
        const LayoutElement* wish = LiveOn<LayoutElement>(element->Host());
        if (wish && wish->FreeShare.Y > 0) givable += WantedHeight(*element, width) - std::max(0.0f, wish->Least.Y);
    }
    return givable;
}

void ArrangeShrinking(Rectangle& rectangle, const FitToContent& fit) {
    Rectangle& content = *fit.Shrinking;
    const float width = rectangle.Width(), most = fit.MostHeight > 0 ? fit.MostHeight : rectangle.Height();
    float scale = 1, height = WantedHeight(content, width);
    for (int round = 0; round < 6; ++round) {    // a smaller content is also wider, so it may need fewer lines
        const float least = (height - GivableHeight(content.Host(), width / scale)) * scale;
        if (least <= most + 0.5f || scale <= fit.LeastScale) break;
        scale = std::max(fit.LeastScale, scale * std::max(0.8f, most / least));
        height = WantedHeight(content, width / scale);
    }
    const float own = fit.Height ? std::min(height * scale, most) : rectangle.Height();
    if (fit.Height) rectangle.SetSize({width, own});
    content.Host().SetLocalScale(scale);
    content.Live.IsFitted = true;
    content.Place({0.5f, 1}, {}, {width / scale, own / scale});
}

void Arrange(Rectangle& rectangle) {
    const SceneObject& object = rectangle.Host();
    const FitToContent* fit = LiveOn<FitToContent>(object);
    if (fit && fit->Shrinking) {
        ArrangeShrinking(rectangle, *fit);
    } else if (fit) {
        Vector2 size = rectangle.Size();
        if (fit->Width) size.X = WantedWidth(rectangle);
        if (fit->Height) size.Y = WantedHeight(rectangle, size.X);
        if (fit->MostHeight > 0) size.Y = std::min(size.Y, fit->MostHeight);
        rectangle.SetSize(size);
    }
    if (const Stack* stack = LiveOn<Stack>(object))
        stack->Along == Stack::Axis::Row ? ArrangeRow(object, *stack, rectangle.Size())
                                         : ArrangeColumn(object, *stack, rectangle.Size());
    for (const Ref<SceneObject>& child : object.Children()) {
        if (!child->IsActiveSelf()) continue;
        if (const Ref<Rectangle> inner = child->Find<Rectangle>()) Arrange(*inner);
    }
}

bool IsLaidOut(const SceneObject& object) { return object.Find<Stack>() || object.Find<FitToContent>(); }

bool isArranging = false;

void ArrangeQuietly(Rectangle& rectangle) {
    const bool wasArranging = std::exchange(isArranging, true);    // its own changes need no second pass
    try {
        Arrange(rectangle);
    } catch (...) {
        isArranging = wasArranging;
        throw;
    }
    isArranging = wasArranging;
}

}    // namespace

void Stack::OnActivated() { Layouts::Touch(*Rectangle::On(Host())); }
void FitToContent::OnActivated() { Layouts::Touch(*Rectangle::On(Host())); }

Layouts& Layouts::Current() { return Runtime::Current().Part<Layouts>(); }

Layouts::Layouts() { Runtime::Current().At(FrameStage::Layout).Attach(Bind<&Layouts::RunPass>(this)); }

void Layouts::Touch(const Rectangle& rectangle) {
    if (isArranging || !rectangle.HasHost()) return;

    // The topmost of the rows and columns that hold one another decides about all of them.
    const SceneObject* top = IsLaidOut(rectangle.Host()) ? &rectangle.Host() : nullptr;
    for (const SceneObject* above = rectangle.Host().Parent(); above && IsLaidOut(*above); above = above->Parent())
        top = above;
    if (!top) return;

    const Ref<Rectangle> element = top->Find<Rectangle>();
    auto& touched = Current()._touched;
    if (element && std::find(touched.begin(), touched.end(), element.Get()) == touched.end())
        touched.push_back(element);
}

void Layouts::Rebuild(Rectangle& rectangle) { ArrangeQuietly(rectangle); }

void Layouts::RunPass() {
    constexpr int MostRounds = 4;    // a handler of a change may change something again
    for (int round = 0; round < MostRounds && !_touched.empty(); ++round) {
        for (const Handle<Rectangle>& element : std::exchange(_touched, {})) {
            if (element && element->HasHost() && element->Host().IsActive()) ArrangeQuietly(*element);
        }
    }
    Event<> callbacks = std::exchange(_afterPass, {});
    callbacks.Raise();
}

}    // namespace Engine
