#include "foundation/sound/sounds_data.h"

#include "engine/scene/data_asset.h"
#include "engine/scene/runtime.h"
#include "foundation/config/project_configuration.h"

namespace {

const RegisterDataAsset<SoundsData> SoundTable;

struct LoadedTable : Object {
    Ref<SoundsData> Table;
};

}    // namespace

Ref<SoundsData> SoundsData::Default() {
    Ref<SoundsData>& table = Runtime::Current().Part<LoadedTable>().Table;
    if (table) return table;
    try {
        table = Catalogue::Load<SoundsData>(DATA_PATH);
    } catch (const std::exception& error) {
        LogError("sound", "the table of sounds cannot be read, the game is silent: ", error.what());
        table = Make<SoundsData>();
    }
    return table;
}

Ref<AudioClip> SoundsData::GetAudioClipByType(SoundTypes type) const {
    for (const SoundData& sound : SoundDatas.OrEmpty())
        if (sound.Type == type && !sound.AudioClip.IsBlank())
            if (Ref<Engine::AudioClip> clip = Catalogue::Load<Engine::AudioClip>(*sound.AudioClip)) return clip;

    Logger::Global().LogWarning("Cannot find clip for: {0}", EnumName(type));
    const bool isDeveloper = ProjectConfiguration::Instance().UserDebugMode == DebugMode::developer;
    return isDeveloper && !EmptySound.IsBlank() ? Catalogue::Load<Engine::AudioClip>(*EmptySound) : nullptr;
}

RECORDS((SoundsData), (SoundsData::SoundData))
