#include "foundation/scheduling/director.h"

#include "engine/platform/key_value_store.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"
#include "foundation/console/console.h"
#include "foundation/scheduling/async_loader.h"

Director& Director::Instance() { return Runtime::Current().Part<Director>(); }

Director::Director() : _asyncLoader(Make<::AsyncLoader>()) {
    const Ref<SceneObject> object = SceneObject::Create("Director");
    object->Persist();
    _helper = object->Add<DirectorHelperBehaviour>([this](DirectorHelperBehaviour& helper) { helper.Owner = this; });
    SetupConsole(false);
}

Director::~Director() {
    if (_helper) _helper->Owner = nullptr;
}

AsyncLoader& Director::AsyncLoader() { return *_asyncLoader; }
::Console::Console& Director::Console() { return *_console; }

RoutineHandle Director::StartRoutine(Routine routine) {
    return _helper ? _helper->StartRoutine(std::move(routine)) : RoutineHandle();
}

void Director::SetupConsole(bool isDebug) {
    _console = Make<::Console::Console>(isDebug, _helper ? &_helper->Host() : nullptr);
}

void Director::Update() {
    _globalScheduler->Update();
    _stateScheduler->Update();
}
void Director::FixedUpdate() {
    _globalScheduler->FixedUpdate();
    _stateScheduler->FixedUpdate();
}
void Director::OnDestroy() {
    _globalScheduler->UnscheduleAll(false);
    _stateScheduler->UnscheduleAll(false);
    _asyncLoader->Reset();
    _helper = nullptr;
}

void DirectorHelperBehaviour::OnApplicationPause(bool isPaused) {
    if (isPaused) Preferences().Flush();    // a phone may end a game in the background without a word
}
void DirectorHelperBehaviour::OnApplicationQuit() { Preferences().Flush(); }
