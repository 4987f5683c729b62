#include "app/heard_sounds.h"

#include <iostream>

#include "foundation/sound/sound_manager.h"

HeardSounds::HeardSounds() { SoundManager::Instance().OnSound.Attach(Bind<&HeardSounds::Note>(this)); }

void HeardSounds::Print() const {
    std::cout << "Sounds heard:";
    for (const auto& [sound, times] : _counts) std::cout << " " << EnumName(sound) << " " << times;
    std::cout << "\nnever:";
    for (const SoundTypes sound : EnumValues<SoundTypes>())
        if (sound != SoundTypes::None && !_counts.contains(sound)) std::cout << " " << EnumName(sound);
    std::cout << "\n";
}
