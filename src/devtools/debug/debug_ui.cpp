/*
 * Measures the frame rate and shows it on a canvas of its own. Update compares the static Enable
 * flag with the state of the routine and starts or stops Measure when they differ. Switching off
 * disables only the canvas, so Update goes on running and can switch the counter back on.
 */
#include "devtools/debug/debug_ui.h"

#include <cmath>

#include "devtools/debug/log_viewer.h"
#include "engine/core/log.h"
#include "engine/render/screen.h"
#include "engine/scene/runtime.h"
#include "engine/scene/time.h"

// In the default rounding mode 59.5 and 60.5 both give 60.
int RoundFrameRate(double framesPerSecond) { return int(std::nearbyint(framesPerSecond)); }

void DebugUI::OnCreated() {
    if (Sheet) Sheet->SetEnabled(Enable);
}
void DebugUI::Update() {
    if (_measuring.IsRunning() == Enable) return;
    if (Sheet) Sheet->SetEnabled(Enable);
    if (Enable)
        _measuring = StartRoutine(Measure());
    else
        _measuring.Stop();
}

Routine DebugUI::Measure() {
    while (true) {
        const int frames = Time::FrameCount();
        // The wait counts game time, the rate real time, so slow motion doesn't distort it: 31
        // frames in 0.52 real seconds give 60.
        const double start = Time::RealNow();
        co_await Seconds(Frequency);

        const double passed = Time::RealNow() - start;
        if (passed <= 0) continue;
        _framesPerSec = RoundFrameRate((Time::FrameCount() - frames) / passed);
        if (FpsCounter)
            FpsCounter->SetText(Engine::Join(_framesPerSec, " fps ", Engine::Runtime::Current().TargetFrameRate(), " ",
                                             Screen::VerticalSync()));
    }
}

Ref<DebugUI> DebugUI::Build(SceneObject* parent) {
    constexpr int AboveWindows = 900'000;
    const Ref<Rectangle> sheet = Rectangle::Create("DebugUI", parent);
    const Ref<Canvas> canvas = sheet->Host().Add<Canvas>();
    canvas->SetSortingLayer(Engine::SortingLayers::UI);
    canvas->SetSortingOrder(AboveWindows);
    const Ref<Rectangle> place = Rectangle::Create("Fps", &sheet->Host());
    place->SetAnchors({0, 0}, {1, 1});
    place->Stretch(12, 6, 12, 0);
    const Ref<Label> label = place->Host().Add<Label>();
    label->SetSize(20);
    label->SetPlace(Engine::TextPlace::Bottom);
    return sheet->Host().Add<DebugUI>([&](DebugUI& made) {
        made.FpsCounter = label;
        made.Sheet = canvas;
    });
}

void BuildDevelopersCorner() {
    SceneObject& corner = DebugUI::Build()->Host();
    // Has to come before ReporterExtension, which looks for the viewer on this object when it is
    // created.
    corner.Add<LogViewer>()->SetEnabled(false);
    corner.Add<ReporterExtension>();
    corner.Persist();
}
