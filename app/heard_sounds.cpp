#include "app/heard_sounds.h"

#include <iostream>

#include "foundation/sound/sound_manager.h"
#include "foundation/sound/sounds_data.h"

HeardSounds::HeardSounds() { SoundManager::Instance().OnSound.Attach(Bind<&HeardSounds::Note>(this)); }

void HeardSounds::Print() const {
    std::cout << "Sounds heard:";
    std::string never;
    for (const auto& sound : SoundsData::Default()->SoundDatas.OrEmpty()) {
        const auto heard = _counts.find(sound.AudioClip.OrEmpty());
        if (heard == _counts.end())
            never += " " + EnumName(sound.Type);
        else
            std::cout << " " << EnumName(sound.Type) << " " << heard->second;
    }
    std::cout << "\nnever:" << never << "\n";
}
