#pragma once

#include <atomic>
#include <memory>

namespace Engine {

/// What several threads may ask for at once and nobody changes afterwards. The first one to finish
/// building wins; what is built stays until the program ends.
template <class T, class Place, class Build>
const T& BuildOnce(std::atomic<Place>& place, Build build) {
    if (Place ready = place.load(std::memory_order_acquire)) return *static_cast<const T*>(ready);

    auto fresh = std::make_unique<const T>(build());
    Place current = nullptr;
    if (place.compare_exchange_strong(current, fresh.get(), std::memory_order_acq_rel)) return *fresh.release();
    return *static_cast<const T*>(current);
}

}    // namespace Engine
