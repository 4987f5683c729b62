#pragma once

#include <cstdint>

/// Chance for what only this player sees: poses, tips, sparks. Rules that others must repeat have
/// generators of their own. Main thread.
namespace Engine::Random {

float Share();                             // 0…1, both ends possible
float Between(float least, float most);    // both ends possible
int Below(int count);                      // 0 to count − 1, all alike; 0 without any
double Fraction();                         // from 0 to just below 1

void Seed(std::uint32_t seed);    // a run that can be repeated

}    // namespace Engine::Random

namespace Random = Engine::Random;
