#include "core_loop/resources/resource_system.h"

#include "foundation/logging/logger.h"

namespace Client {

namespace {
Ref<ResourceSystem> instance;
}

void ResourceSystem::Initialize() {
    if (!instance) instance = Make<ResourceSystem>();
}

Ref<ResourceSystem> ResourceSystem::Instance() {
    if (!instance) Logger::Global().LogError("Call ResourceSystem.Initialize(...) before using it");
    return instance;
}

}    // namespace Client
