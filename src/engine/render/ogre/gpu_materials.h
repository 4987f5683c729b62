#pragma once

#include <OgreGpuProgram.h>
#include <OgreMaterial.h>

#include <map>
#include <unordered_map>

#include "engine/render/material.h"
#include "engine/render/ogre/gpu_pictures.h"

namespace Engine {

/// One half of a shader, under a name of its own. Values that it does not use may be set.
Ogre::GpuProgramPtr MakeProgram(const std::string& name, Ogre::GpuProgramType type, const std::string& source);

/// The materials as OGRE draws them.
class GpuMaterials {
public:
    explicit GpuMaterials(GpuPictures& pictures) : _pictures(pictures) {}

    Ogre::MaterialPtr Get(const Material* material);    // a plain white one for none
    void Forget();                                      // those whose materials have gone

private:
    struct Entry {
        Handle<const Material> Source;
        Ogre::MaterialPtr Made;
        std::uint32_t Version = 0, GlobalVersion = 0;
    };
    Ogre::MaterialPtr Make(std::string_view shader);
    void Refresh(Entry& entry, const Material& material);

    GpuPictures& _pictures;
    std::unordered_map<const Material*, Entry> _entries;
    std::map<std::string, Ogre::MaterialPtr, std::less<>> _plain;    // one of each shader, to copy from
};

}    // namespace Engine
