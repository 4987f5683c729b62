#include <malloc.h>

#include <ctime>

#include "support/log_watch.h"
#include "support/out_of_reach.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit_windows.h"
#include "ui/plain_windows.h"
#include "ui/ui_test.h"

namespace {

struct RegisteredViews : UiTest {
    /// The view as its window shows it, grown to full size.
    Ref<SceneObject> Show(const UISystem::WindowEntry& window) {
        const Ref<SceneObject> object =
            Client::ResourceSystem::Instance()->LoadAsset<Template>(window.Path)->Create(Panel.Get());
        object->Find<BaseView>()->ShowView(100);
        Game.RunFor(0.6f);
        return object;
    }

    void MakeAllViews() {
        Panel->DestroyNow();
        Panel = UISystem::CreateRootPanel();
        Views.clear();
        for (const UISystem::WindowEntry& window : UISystem::AllWindows()) {
            const Ref<SceneObject> object =
                Client::ResourceSystem::Instance()->LoadAsset<Template>(window.Path)->Create(Panel.Get());
            object->SetActive(false);
            Views.push_back(object->Find<BaseView>());
        }
    }
    std::vector<Ref<BaseView>> Views;

    static void CheckElements(const UISystem::Fields& fields, const std::string& view) {
        for (const UISystem::Field& field : fields.All()) {
            EXPECT_TRUE(field.IsBound()) << view << "." << field.Name << " has no object";
            for (const SceneObject* object : field.Objects) {
                if (!object || !TakesTaps(*object)) continue;
                EXPECT_EQ(WhyOutOfReach(*object), "") << view << "." << object->Name();
            }
        }
    }

    /// Each list has cells, and each cell a size and all its elements.
    void CheckCells(const UISystem::Fields& fields, const std::string& view) {
        for (const UISystem::Field& field : fields.All()) {
            const Ref<UIDynamicScrollView> list =
                field.Object() ? field.Object()->Find<UIDynamicScrollView>() : nullptr;
            if (!list) continue;
            EXPECT_FALSE(list->CellPrefabs.empty()) << view << "." << field.Name << " has no cell template";
            for (const UIScrollCellPrefab& prefab : list->CellPrefabs) {
                const Ref<Template> made = Client::ResourceSystem::Instance()->LoadAsset<Template>(prefab.PrefabPath);
                ASSERT_TRUE(made) << prefab.PrefabPath;
                const Ref<SceneObject> cell = made->Create(Panel.Get());
                Game.RunFrame();
                const Vector2 size = Rectangle::On(*cell)->Size();
                EXPECT_TRUE(size.X > 0 && size.Y > 0) << prefab.PrefabPath;
                UISystem::Fields inner;
                cell->Find<UIScrollViewCell>()->Describe(inner);
                for (const UISystem::Field& element : inner.All())
                    EXPECT_TRUE(element.IsBound()) << prefab.PrefabPath << "." << element.Name;
                cell->DestroyNow();
            }
        }
    }
};

TEST_F(RegisteredViews, EveryElementIsThereAndCanBeTapped) {
    ASSERT_GT(UISystem::AllWindows().size(), 5u);
    const LogWatch log;
    for (const Vector2 screen : {Vector2{540, 960}, {900, 1200}, {1366, 768}, {1080, 2400}}) {
        Interface::Current().SetScreenSize(screen);
        Panel->DestroyNow();
        Panel = UISystem::CreateRootPanel();
        for (const UISystem::WindowEntry& window : UISystem::AllWindows()) {
            SCOPED_TRACE(Engine::Join(window.View, " on ", screen));
            const Ref<SceneObject> object = Show(window);
            UISystem::Fields fields;
            object->Find<BaseView>()->Describe(fields);
            CheckElements(fields, window.View);
            if (screen.X == 540) CheckCells(fields, window.View);
            object->DestroyNow();
        }
    }
    EXPECT_EQ(log.Count("has no place for"), 0) << "the log names what layouts have forgotten";
}

double ProcessorSeconds() { return double(std::clock()) / CLOCKS_PER_SEC; }

TEST_F(RegisteredViews, AWindowOpensAtOnceAndLeavesNothingBehind) {
    /// Shows each registered view in turn and gives the processor time for one.
    const auto openAll = [this](int times) {
        const Ref<BaseController> window = Make<BaseController>();
        const double start = ProcessorSeconds();
        for (int i = 0; i < times; ++i) {
            for (const Ref<BaseView>& view : Views) {
                window->ShowWindow(view, 100);
                Game.RunFrame();
                window->HideWindow();
            }
        }
        return (ProcessorSeconds() - start) / (double(times) * double(Views.size()));
    };
    MakeAllViews();    // reads fonts and pictures
    openAll(1);
    const double madeAt = ProcessorSeconds();
    MakeAllViews();
    const double making = (ProcessorSeconds() - madeAt) / double(Views.size()) + openAll(1);
    EXPECT_LT(making, 0.001) << making * 1000 << " ms with building";

    openAll(100);
    const std::size_t before = mallinfo2().uordblks;
    const double each = openAll(1000);
    EXPECT_LT(each, 0.001) << each * 1000 << " ms";
    EXPECT_LT(double(mallinfo2().uordblks) - double(before), 20000.0);
    RecordProperty("making_us", int(making * 1e6));
    RecordProperty("opening_us", int(each * 1e6));
}

TEST_F(RegisteredViews, AnElementIsTappedByItsName) {
    const Ref<BaseController> settings = Make<Gallery::ControlsController>();
    WindowsPool::Instance().ShowWindow(settings, WindowLayer::High);
    auto& view = *settings->View().As<Gallery::ControlsView>();
    UISystem::TapElement(view, "TglSound");
    EXPECT_FALSE(view.TglSound->IsOn());

    const Ref<Plain::AskController> question = Make<Plain::AskController>();
    WindowsPool::Instance().ShowWindow(question, WindowLayer::Blocker);
    EXPECT_THROW(UISystem::TapElement(view, "TglSound"), std::logic_error);    // covered
    EXPECT_THROW(UISystem::TapElement(view, "TglLight"), std::logic_error);    // there is none
    UISystem::TapElement(question->Shown(), "BtnOk");
    EXPECT_FALSE(question->IsActive());
}

}    // namespace
