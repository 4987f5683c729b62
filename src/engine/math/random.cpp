/*
 * Draws every number from one shared generator, seeded by the system's random device on first use.
 * Seed restarts it, so the same calls in the same order then repeat.
 */
#include "engine/math/random.h"

#include <random>

namespace Engine::Random {
namespace {

std::mt19937& Generator() {
    static std::mt19937 generator{std::random_device{}()};
    return generator;
}

}    // namespace

// Dividing by the largest draw itself makes exactly 1 possible.
float Share() { return static_cast<float>(Generator()() / static_cast<double>(std::mt19937::max())); }
float Between(float least, float most) { return least + (most - least) * Share(); }
int Below(int count) { return count > 1 ? std::uniform_int_distribution<int>(0, count - 1)(Generator()) : 0; }
double Fraction() { return std::uniform_real_distribution<double>(0, 1)(Generator()); }
void Seed(std::uint32_t seed) { Generator().seed(seed); }

}    // namespace Engine::Random
