#include "foundation/config/settings.h"

#include "engine/core/device_facts.h"
#include "engine/scene/runtime.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/project_configuration.h"
#include "foundation/config/stored_names.h"

namespace {

using ControlKind = Shared::Messages::Models::ControlType;

/// Made from the stored value; saves it at once and after each change.
template <class T>
struct Setting : Object {
    BindType<T> Value;
    Setting(T stored, void (*save)(T)) {
        Value.Set(stored);
        Value.Bind(Bind([save](T value) { save(value); }));
    }
};

struct VibrationSetting : Setting<bool> {
    VibrationSetting()
        : Setting(
              PlayerStorage::GetBool(Game::Vocabulary::VIBRATION_VALUE, Device().Platform != DevicePlatform::Android),
              [](bool value) { PlayerStorage::SetBool(Game::Vocabulary::VIBRATION_VALUE, value, true); }) {}
};
struct ControlSetting : Setting<ControlKind> {
    static int Default() { return static_cast<int>(ProjectConfiguration::Instance().StaticData->ControlType); }
    ControlSetting()
        : Setting(ControlKind(PlayerStorage::GetInt(Game::Vocabulary::CONTROL_VALUE, Default())),
                  [](ControlKind value) {
                      PlayerStorage::SetInt(Game::Vocabulary::CONTROL_VALUE, static_cast<int>(value), true);
                  }) {}
};
struct ChatSetting : Setting<bool> {
    ChatSetting()
        : Setting(PlayerStorage::GetBool(Game::Vocabulary::CHAT_VALUE, true),
                  [](bool value) { PlayerStorage::SetBool(Game::Vocabulary::CHAT_VALUE, value, true); }) {}
};
struct DebugSwitch : Object {
    bool IsOn = false;
};

}    // namespace

BindType<bool>& Settings::Vibration() { return Runtime::Current().Part<VibrationSetting>().Value; }
BindType<ControlKind>& Settings::ControlType() { return Runtime::Current().Part<ControlSetting>().Value; }
BindType<bool>& Settings::IsChatEnabled() { return Runtime::Current().Part<ChatSetting>().Value; }
bool& Settings::IsDebugUIEnable() { return Runtime::Current().Part<DebugSwitch>().IsOn; }
