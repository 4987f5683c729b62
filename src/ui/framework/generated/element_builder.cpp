#include "ui/framework/generated/element_builder.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/animation/animator.h"
#include "engine/ui/pointers.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/controls/tab_holder.h"
#include "ui/framework/generated/placed_elements.h"
#include "ui/framework/windows/tooltips.h"
#include "ui/kit/face_button.h"

namespace UISystem {

using Engine::LayoutElement;
using Engine::Stack;

namespace {

bool Names(std::string_view name, std::string_view part) { return name.find(part) != name.npos; }
bool EndsWith(std::string_view name, std::string_view end) { return name.ends_with(end); }

/// A label that shows how much or how many: the thing that players look for first.
bool IsFigure(std::string_view name) {
    constexpr std::string_view ends[] = {"Value", "Count", "Amount", "Price", "Score", "Points", "Silver", "Gold"};
    return std::ranges::any_of(ends, [name](std::string_view end) { return name.ends_with(end); });
}

/// Builds what one list of elements lacks.
class Builder {
    static constexpr float HeaderHeight = 124, CornerButton = 92;
    static constexpr float RibbonRise = 56, RibbonLow = 4;    // above its panel, and free below it

public:
    Builder(Fields& fields, const Places& places, const Measures& measures)
        : _fields(fields), _places(places), _measures(measures) {}

    void Build() {
        for (const Field& field : _fields.All()) {
            if (!field.Wish.Holder.empty()) _holders.insert(field.Wish.Holder);
            for (const std::string& content : field.Wish.Tabs) _tabContents[content] = field.Name;
        }
        for (const Field& field : _fields.All())
            _hasFigure = _hasFigure || (field.Kind == ElementKind::Label && IsFigure(field.Name));
        // Elements inside others wait until those stand.
        std::vector<Field*> waiting;
        for (Field& field : _fields.All()) waiting.push_back(&field);
        for (bool hasBuilt = true; hasBuilt && !waiting.empty();) {
            hasBuilt = false;
            for (Field*& field : waiting) {
                SceneObject* parent = ParentOf(*field);
                if (!parent) continue;
                BuildField(*std::exchange(field, nullptr), *parent);
                hasBuilt = true;
            }
            std::erase(waiting, nullptr);
        }
        for (Field* field : waiting) BuildField(*field, *_places.Content);
        for (Field& field : _fields.All()) {
            if (field.Kind == ElementKind::Tabs) JoinTabs(field);
        }
        if (_title) {    // clear of the corner buttons
            const float side = std::max(_cornerButtons * (CornerButton + 12), _cornerSigns * 84.0f);
            Rectangle::On(*_title)->Stretch(side, 10, side, 10);
            if (const Ref<SceneObject> ribbon = _title->Parent()->FindChild("Ribbon")) {
                const float end = std::max(120.0f, side + 20);
                Rectangle::On(*ribbon)->Stretch(end, RibbonLow, end, -RibbonRise);
                Rectangle::On(*_title)->Stretch(end + 20, RibbonLow, end + 20, -RibbonRise);
            }
        }
    }

private:
    SceneObject* ParentOf(const Field& field) {
        std::string holder = field.Wish.Holder;
        if (const auto tab = _tabContents.find(field.Name); tab != _tabContents.end()) holder = tab->second;
        if (holder.empty()) return _places.Content;
        const Field* found = _fields.Find(holder);
        return found ? found->Object() : _places.Content;
    }

    void BuildField(Field& field, SceneObject& parent) {
        if (field.IsBound()) return;
        const int count = field.IsList ? std::max(1, field.Wish.Count) : 1;
        if (field.IsList) field.Resize(count);
        for (int i = 0; i < count; ++i) {
            SceneObject& object = BuildElement(field, i, parent);
            if (field.Wish.IsHidden) object.SetActive(false);
        }
    }

    SceneObject& BuildElement(Field& field, int index, SceneObject& parent) {
        if (field.Kind == ElementKind::WindowAnimator && _places.Animated) {
            field.Bind(index, *_places.Animated);
            return *_places.Animated;
        }
        const std::string name = field.IsList ? field.Name + std::to_string(index + 1) : field.Name;
        if (SceneObject* special = BuildByName(field, index, name, parent)) return *special;

        SceneObject& place = _places.IsLine ? BoxFor(field, parent) : IsSmall(field) ? RowFor(field, parent) : parent;
        SceneObject& object = AddChild(place, name);
        BindWithFace(field, index, object);
        Fill(field, index, object);
        if (_places.IsLine && field.Kind != ElementKind::Image) object.GetOrAdd<LayoutElement>()->FreeShare = {1, 0};
        if (!IsSmall(field)) _rows.erase(&parent);
        _last = &object;
        return object;
    }

    static void BindWithFace(Field& field, int index, SceneObject& object) {
        if (field.Kind == ElementKind::Button && field.IsUsualButton) object.Add<Kit::FaceButton>();
        field.Bind(index, object);
    }

    // ------------------------------------------------------------ elements whose name gives their place

    SceneObject* BuildByName(Field& field, int index, const std::string& name, SceneObject& parent) {
        const bool isPicture = field.Kind == ElementKind::Image || field.Kind == ElementKind::Object;
        if (field.Kind == ElementKind::Button && _places.Corner && Names(name, "Close")) {
            if (_places.Behind && (Names(name, "Full") || Names(name, "Back")))
                return &AddTapBeside(field, index, name);
            return &AddCornerButton(field, index, name);
        }
        if (field.Kind == ElementKind::Tooltip && _places.Corner) {
            SceneObject& sign = AddChild(*_places.Corner, name);
            KeepOwnPlace(sign);
            field.Bind(index, sign);
            LookLikeQuestionMark(sign);
            const Vector2 corner = _places.Behind ? Vector2{-12, 26} : Vector2{26, -26};
            Rectangle::On(sign)->Place({0, 1}, corner + Vector2{_cornerSigns++ * 84.0f, 0}, {72, 72});
            return &sign;
        }
        if (EndsWith(name, "Blocker") || EndsWith(name, "TouchLock") || EndsWith(name, "Lock")) {
            SceneObject& blocker = AddChild(_places.Everything ? *_places.Everything : parent, name);
            KeepOwnPlace(blocker);
            blocker.Add<Touchable>();
            field.Bind(index, blocker);
            blocker.SetActive(false);
            return &blocker;
        }
        if (isPicture && _last && (EndsWith(name, "Badge") || EndsWith(name, "Dot")))
            return &AddBadge(field, index, name);
        if (field.Kind == ElementKind::Image && EndsWith(name, "Back")) {
            SceneObject& back = AddChild(parent, name);
            KeepOwnPlace(back);
            field.Bind(index, back);
            Theme::Paint(back, Theme::Shape::Panel, Theme::Inset.WithAlpha(0.35f));
            back.MoveToBack();
            return &back;
        }
        return nullptr;
    }

    SceneObject& AddTapBeside(Field& field, int index, const std::string& name) {
        SceneObject& area = AddChild(*_places.Behind, name);
        area.MoveToBack();
        area.Add<Touchable>();
        field.Bind(index, area);
        area.Find<UIButton>()->UseStyle = false;
        return area;
    }

    SceneObject& AddCornerButton(Field& field, int index, const std::string& name) {
        constexpr float Size = CornerButton;
        SceneObject& object = AddChild(*_places.Corner, name);
        KeepOwnPlace(object);
        const Vector2 corner = _places.Behind ? Vector2{20, 34} : Vector2{-18, -18};    // of a panel it stands out
        Rectangle::On(object)->Place({1, 1}, corner - Vector2{_cornerButtons++ * (Size + 12), 0}, {Size, Size});
        BindWithFace(field, index, object);
        LookLikeCornerButton(object);
        return object;
    }

    SceneObject& AddBadge(Field& field, int index, const std::string& name) {
        SceneObject& badge = AddChild(*_last, name);
        KeepOwnPlace(badge);
        Rectangle::On(badge)->Place({1, 1}, {8, 8}, {36, 36});
        Theme::Wear(badge, Kit::Spot(36, Kit::Red));
        field.Bind(index, badge);
        badge.SetActive(false);
        return badge;
    }

    // ------------------------------------------------------------ rows

    bool IsHolder(const Field& field) const {
        return _holders.contains(field.Name) || _tabContents.contains(field.Name);
    }
    /// Small elements of one kind share a row.
    bool IsSmall(const Field& field) const {
        switch (field.Kind) {
            case ElementKind::Button:
            case ElementKind::Image:
            case ElementKind::Tooltip:
                return true;
            case ElementKind::Object:
                return !IsHolder(field);
            case ElementKind::Widget:
                return field.IsList;
            default:
                return false;
        }
    }

    SceneObject& RowFor(const Field& field, SceneObject& parent) {
        auto& [kind, row] = _rows[&parent];
        if (row && kind == field.Kind) return *row;
        kind = field.Kind;
        row = &AddChild(parent, "Row");
        const Ref<Stack> stack = AddStack(*row, Stack::Axis::Row);
        stack->Wraps = true;
        stack->HidesWhenEmpty = true;
        stack->StretchesAcross = false;
        return *row;
    }

    /// In a bar a figure stands in a box beside its sign.
    SceneObject& BoxFor(const Field& field, SceneObject& bar) {
        const Ref<Sprite>& source = Theme::SignFor(field.Name);
        if (field.Kind != ElementKind::Label || !source) return bar;

        constexpr float Height = 64;
        SceneObject& box = AddChild(bar, "Box");
        Theme::Wear(box, Kit::Pill(Height));
        const Ref<Stack> row = AddStack(box, Stack::Axis::Row, 4);
        row->Inner = {4, 24, 0, 0};
        row->StretchesAcross = false;
        Wants(box, {190, Height}, {1, 0});
        SceneObject& sign = AddChild(box, "Sign");
        sign.Add<Image>()->SetSource(source);
        Wants(sign, {Height, Height});
        return box;
    }

    // ------------------------------------------------------------ what elements look like

    void Fill(Field& field, int index, SceneObject& object) {
        const std::string text = field.Wish.Text.empty() ? Theme::Wording(object.Name()) : field.Wish.Text;
        switch (field.Kind) {
            case ElementKind::Label:
                return FillLabel(field, object, text);
            case ElementKind::Image:
                return LookLikePicture(object, SizeOf(field, _measures.Picture));
            case ElementKind::Button:
                return FillButton(field, index, object, text);
            case ElementKind::ProgressBar:
                return LookLikeBar(object, text, _measures.BarHeight);
            case ElementKind::Toggle:
                return LookLikeToggle(object, text, _measures.Text);
            case ElementKind::TextInput:
                return LookLikeInput(object, text, _measures.Text);
            case ElementKind::List:
                return LookLikeList(object, field.Wish,
                                    SizeOf(field, {-1, field.Wish.IsAcross ? 260 : _measures.ListHeight}),
                                    _places.Kind.Panel);
            case ElementKind::Tabs:
                return LookLikeTabs(object, field.Wish);
            case ElementKind::Widget:
                return FillWidget(field, index, object);
            case ElementKind::Tooltip:
                return LookLikeQuestionMark(object);
            case ElementKind::Object:
                return FillObject(field, object, text);
            case ElementKind::WindowAnimator:
            case ElementKind::Part:
                return FillPart(object);
        }
    }

    Vector2 SizeOf(const Field& field, Vector2 usual) const {
        return {field.Wish.Size.X > 0 ? field.Wish.Size.X : usual.X,
                field.Wish.Size.Y > 0 ? field.Wish.Size.Y : usual.Y};
    }

    void FillLabel(const Field& field, SceneObject& object, const std::string& text) {
        const bool isFigure = IsFigure(object.Name());
        const bool namesFigure = _hasFigure && _measures.IsSmall && !_measures.IsRow;    // the figure is what counts
        const bool isTitle =
            !_hasTitle && !isFigure && !namesFigure &&
            (Names(object.Name(), "Title") || Names(object.Name(), "Name") || Names(object.Name(), "Header"));
        const bool isSmall = !isFigure && _measures.IsSmall && (_hasTitle || namesFigure);
        _hasTitle = _hasTitle || isTitle;
        const float size = isTitle && !_measures.IsSmall ? Theme::TitleSize
                           : isSmall                     ? _measures.SmallText
                           : namesFigure                 ? _measures.Text * 1.25f
                                                         : _measures.Text;
        const bool isBold = isTitle || isFigure;
        const Ref<Label> label = Theme::Write(object, text, size, isBold ? Theme::Text : Theme::SoftText, isBold);
        const Ref<LayoutElement> element = object.GetOrAdd<LayoutElement>();
        element->Least = {0, SizeOf(field, {0, size * 1.25f}).Y};
        if (_measures.IsRow) label->SetAlign(Engine::TextAlign::Left);
        if (_measures.IsCell)
            element->Wanted = {-1, SizeOf(field, {0, size * (isTitle ? 1.5f : 1.3f)}).Y};    // cells do not grow
        if (isTitle && _places.Corner && !_places.IsLine) PutFirst(object);
    }

    /// The title stands on top, in a popup on a band of its own.
    void PutFirst(SceneObject& title) {
        SceneObject& content = *title.Parent();
        SceneObject& header = AddChild(content, "Header");
        header.MoveToBack();
        Wants(header, {-1, _places.Behind ? HeaderHeight - RibbonRise : Theme::TitleSize * 1.7f});
        title.SetParent(&header, SceneObject::Keep::Local);
        _title = &title;
        const Ref<Stack> column = content.Find<Stack>();
        if (!_places.Behind || !column) return;

        const Kit::Tone& tone = _places.Kind.Ribbon;
        SceneObject& ribbon = AddChild(header, "Ribbon");
        for (const float side : {0.0f, 1.0f}) {
            SceneObject& end = AddChild(ribbon, "End");
            Rectangle::On(end)->Place({side, 0}, {(side * 2 - 1) * 48, -10}, {110, HeaderHeight - 20});
            Theme::Wear(end, Kit::RibbonEnd(tone));
        }
        Theme::Wear(AddChild(ribbon, "Band"), Kit::Ribbon(tone));
        ribbon.MoveToBack();
        Theme::Outline(*title.Find<Label>(), tone);
        column->Inner.Top = 0;
    }

    void FillButton(Field& field, int index, SceneObject& object, const std::string& text) {
        const Vector2 size = SizeOf(field, _measures.Button);
        LookLikeButton(object, text, size, _measures.Text, _places.IsLine);
        SceneObject& caption = object.Find<UIButton>()->Caption->Host();
        if (!_places.IsLine && field.Wish.Size.X <= 0) {    // long words make it wider, not smaller
            const float wanted = caption.Find<Label>()->PreferredSize().X - Rectangle::On(caption)->SizeDelta().X + 24;
            Wants(object, {Engine::Clamp(wanted, size.X, size.X * 1.6f), size.Y});
        }
        BuildInside(field, index, caption);
    }

    void JoinTabs(const Field& field) {
        const Ref<UITabHolder> holder = field.Object() ? field.Object()->Find<UITabHolder>() : nullptr;
        if (!holder || !holder->Contents.empty()) return;
        for (const std::string& name : field.Wish.Tabs) {
            const Field* content = _fields.Find(name);
            holder->Contents.push_back(content ? content->Object() : nullptr);
        }
    }

    /// A framed block that is built in the same way from its own elements, unless it has a layout of its own.
    void FillWidget(Field& field, int index, SceneObject& object) {
        if (field.LayOutInner(index, object)) {
            Wants(object, Rectangle::On(object)->Size());
            Fields inner;
            field.DescribeInner(index, inner);
            return FinishLayout(inner, object, object.Name());
        }
        Theme::Wear(object, Kit::Well());
        const Ref<Stack> stack = AddStack(object, Stack::Axis::Column, Theme::Gap * 0.4f);
        stack->Inner = {22, 22, 20, 20};
        if (field.IsList) object.GetOrAdd<LayoutElement>()->Least = {250, 0};
        BuildInside(field, index, object);
    }

    void BuildInside(Field& field, int index, SceneObject& column) {
        Fields inner;
        field.DescribeInner(index, inner);
        if (inner.All().empty()) return;
        Builder(inner, {&column}, field.IsList ? InBlock : _measures).Build();
    }

    void FillObject(const Field& field, SceneObject& object, const std::string& text) {
        if (IsHolder(field)) {
            AddStack(object, Stack::Axis::Column)->HidesWhenEmpty = true;
            if (_tabContents.contains(field.Name)) object.GetOrAdd<LayoutElement>()->FreeShare = {0, 1};
            return;
        }
        LookLikeTag(object, text, SizeOf(field, {210, 48}));
    }

    /// A component that shows nothing by itself. Animators accept what the game tells them.
    static void FillPart(SceneObject& object) {
        KeepOwnPlace(object);
        Rectangle::On(object)->Place({0.5f, 0.5f}, {}, {});
        const Ref<Animator> animator = object.Find<Animator>();
        if (animator && !animator->Table())
            animator->SetTable(Make<AnimatorTable>(std::vector<AnimatorState>{{.Name = "Entry", .Seconds = 0.5f}}));
    }

    Fields& _fields;
    Places _places;
    const Measures& _measures;
    std::set<std::string, std::less<>> _holders;
    std::map<std::string, std::string, std::less<>> _tabContents;    // content element → its tab holder
    std::map<SceneObject*, std::pair<ElementKind, SceneObject*>> _rows;
    SceneObject* _last = nullptr;
    int _cornerButtons = 0, _cornerSigns = 0;
    bool _hasTitle = false, _hasFigure = false;
    SceneObject* _title = nullptr;
};

}    // namespace

void BuildElements(Fields& fields, const Places& places, const Measures& measures) {
    Builder(fields, places, measures).Build();
}

}    // namespace UISystem
