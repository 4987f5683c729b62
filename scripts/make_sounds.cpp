// Makes the sounds of the game by calculation. Run scripts/make-sounds, which builds this and packs
// what it writes.

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <functional>
#include <random>
#include <stdexcept>
#include <string>
#include <vector>

namespace {

constexpr double Rate = 44100;
constexpr double Pi = 3.14159265358979;
constexpr double Turn = 2 * Pi;

using Sound = std::vector<double>;

std::mt19937 g_random(7);    // the same sounds each time
double Chance(double low, double high) { return std::uniform_real_distribution<double>(low, high)(g_random); }

// ---- Building blocks ----

Sound Silence(double seconds) { return Sound(static_cast<std::size_t>(seconds * Rate)); }

Sound Make(double seconds, const std::function<double(double)>& valueAt) {
    Sound sound = Silence(seconds);
    for (std::size_t i = 0; i < sound.size(); ++i) sound[i] = valueAt(static_cast<double>(i) / Rate);
    return sound;
}

void Mix(Sound& into, const Sound& what, double at, double gain = 1) {
    const auto start = static_cast<std::size_t>(at * Rate);
    if (into.size() < start + what.size()) into.resize(start + what.size());
    for (std::size_t i = 0; i < what.size(); ++i) into[start + i] += gain * what[i];
}

/// What runs over the end comes in again at the start, so that a loop has no seam.
Sound Wrapped(const Sound& sound, double seconds) {
    Sound loop = Silence(seconds);
    for (std::size_t i = 0; i < sound.size(); ++i) loop[i % loop.size()] += sound[i];
    return loop;
}

Sound Noise(double seconds) {
    return Make(seconds, [](double) { return Chance(-1, 1); });
}

/// Keeps what lies around a frequency; the sharper, the more it sings. The frequency may move.
Sound Band(const Sound& in, const std::function<double(double)>& frequencyAt, double sharpness) {
    Sound out(in.size());
    double low = 0, band = 0;
    for (std::size_t i = 0; i < in.size(); ++i) {
        const double f = 2 * std::sin(Pi * std::min(frequencyAt(static_cast<double>(i) / Rate), 7000.0) / Rate);
        low += f * band;
        band += f * (in[i] - low - band / sharpness);
        out[i] = band;
    }
    return out;
}
Sound Band(const Sound& in, double frequency, double sharpness) {
    return Band(
        in, [=](double) { return frequency; }, sharpness);
}

Sound Shaped(Sound sound, const std::function<double(double)>& gainAt) {
    for (std::size_t i = 0; i < sound.size(); ++i) sound[i] *= gainAt(static_cast<double>(i) / Rate);
    return sound;
}
/// Quick in, slow out.
std::function<double(double)> Swell(double rise, double length) {
    return [=](double t) { return t < rise ? t / rise : std::max(0.0, 1 - (t - rise) / (length - rise)); };
}

/// The echo of a room: several combs that die away together.
Sound Room(const Sound& dry, double share, double seconds = 0.9) {
    Sound wet(dry.size() + static_cast<std::size_t>(seconds * Rate));
    for (const double delay : {0.0297, 0.0371, 0.0411, 0.0437}) {
        const auto step = static_cast<std::size_t>(delay * Rate);
        const double kept = std::pow(0.001, delay / seconds);
        Sound line(wet.size());
        double dull = 0;
        for (std::size_t i = 0; i < wet.size(); ++i) {
            const double back = i >= step ? line[i - step] : 0;
            dull += 0.45 * (back - dull);    // walls swallow the treble first
            line[i] = (i < dry.size() ? dry[i] : 0) + kept * dull;
            wet[i] += share * 0.25 * line[i];
        }
    }
    for (std::size_t i = 0; i < dry.size(); ++i) wet[i] += (1 - share) * dry[i];
    return wet;
}

// ---- Instruments ----

double Pitch(int note) { return 440 * std::pow(2, (note - 69) / 12.0); }    // 60 is the middle C

struct Partial {
    double Ratio, Gain, Decay;    // Decay: seconds until it has all but gone
};
Sound Struck(double frequency, const std::vector<Partial>& partials) {
    double longest = 0;
    for (const Partial& partial : partials) longest = std::max(longest, partial.Decay);
    return Make(longest, [&](double t) {
        double value = 0;
        for (const Partial& p : partials)
            value += p.Gain * std::exp(-6.9 * t / p.Decay) * std::sin(Turn * frequency * p.Ratio * t);
        return value * std::min(1.0, t / 0.002);
    });
}
Sound Marimba(int note) { return Struck(Pitch(note), {{1, 1, 0.9}, {3.93, 0.25, 0.3}, {9.2, 0.08, 0.1}}); }
Sound Bell(int note) { return Struck(Pitch(note), {{1, 1, 1.6}, {2, 0.4, 1.1}, {3.01, 0.22, 0.7}, {5.4, 0.1, 0.35}}); }

Sound Pad(int note, double seconds) {
    const double f = Pitch(note);
    return Make(seconds, [=](double t) {
        double value = 0;
        for (const double detune : {0.997, 1.0, 1.003})
            for (int k = 1; k <= 4; ++k) value += std::sin(Turn * f * detune * k * t + k) / (k * k);
        const double edge = std::min({1.0, t / 0.8, (seconds - t) / 0.8});
        return value / 3 * edge * (0.9 + 0.1 * std::sin(Turn * 0.25 * t));
    });
}

struct Note {
    double At;
    int Pitch;
    double Gain = 1;
};
Sound Melody(Sound (*instrument)(int), const std::vector<Note>& notes, double room = 0.3) {
    Sound sound;
    for (const Note& note : notes) Mix(sound, instrument(note.Pitch), note.At, note.Gain);
    return Room(sound, room);
}

/// A pin is a hollow piece of maple: a few short tones that do not fit together, and a click.
Sound Pin(double hardness) {
    const double size = Chance(0.92, 1.1), length = 0.10 + 0.06 * hardness;
    Sound sound = Struck(size * 780, {{1, 1, length},
                                      {1.83, 0.7, length * 0.8},
                                      {2.91, 0.25 + 0.4 * hardness, length * 0.6},
                                      {4.6, 0.35 * hardness, length * 0.35}});
    Mix(sound, Shaped(Band(Noise(0.02), 2600, 1.5), Swell(0.0005, 0.02)), 0, 0.25 * hardness);
    return sound;
}
/// Pins that knock into one another for a while, most of them at the start.
Sound Pins(int count, double seconds, double hardness) {
    Sound sound;
    for (int i = 0; i < count; ++i) {
        const double at = seconds * std::pow(Chance(0, 1), 2.2);
        Mix(sound, Pin(hardness * Chance(0.6, 1)), i == 0 ? 0 : at, i == 0 ? 1 : Chance(0.25, 0.8));
    }
    return Room(sound, 0.15, 0.45);
}

Sound Rolling(double seconds, double pitch, double bumpsPerSecond, double roughness) {
    Sound sound = Band(Noise(seconds), pitch, 1.2);
    Mix(sound, Band(Noise(seconds), pitch * 3.1, 2), 0, roughness);
    return Shaped(sound, [=](double t) {
        const double bump = 0.75 + 0.25 * std::sin(Turn * bumpsPerSecond * t) * std::sin(Turn * 0.7 * t);
        return bump * std::min({1.0, t / 0.08, (seconds - t) / 0.5});
    });
}

Sound Whoosh(double seconds, double from, double to) {
    const Sound air = Band(
        Noise(seconds), [=](double t) { return from * std::pow(to / from, t / seconds); }, 2.5);
    return Shaped(air, [=](double t) { return std::pow(std::sin(Pi * t / seconds), 2); });
}

Sound Thud(double from, double to, double seconds) {
    double turns = 0;
    return Make(seconds, [=](double t) mutable {
        turns += (to + (from - to) * std::exp(-30 * t)) / Rate;
        return std::sin(Turn * turns) * std::exp(-6 * t / seconds) * std::min(1.0, t / 0.002);
    });
}

/// Many people at some distance: noise with the vowels of speech, each swelling on its own.
Sound Murmur(double seconds) {
    Sound sound = Silence(seconds);
    for (const double vowel : {310.0, 430.0, 560.0, 720.0, 980.0, 1350.0}) {
        const double pace = std::round(Chance(2, 4) * seconds) / seconds, start = Chance(0, Turn);
        Mix(sound,
            Shaped(Band(Noise(seconds), vowel, 6),
                   [=](double t) {
                       return 0.6 + 0.4 * std::sin(Turn * pace * t + start) *
                                        std::sin(Turn * std::round(seconds / 3) / seconds * t);
                   }),
            0, 300 / vowel);
    }
    return sound;
}
/// The last part fades into the first.
Sound Looped(const Sound& sound, double fade) {
    const auto length = sound.size() - static_cast<std::size_t>(fade * Rate);
    Sound loop(sound.begin(), sound.begin() + static_cast<std::ptrdiff_t>(length));
    for (std::size_t i = 0; i + length < sound.size(); ++i) {
        const double share = static_cast<double>(i) / static_cast<double>(sound.size() - length);
        loop[i] = std::sqrt(share) * loop[i] + std::sqrt(1 - share) * sound[length + i];
    }
    return loop;
}
Sound Cheer(double seconds) { return Shaped(Murmur(seconds), Swell(0.25, seconds)); }

Sound With(Sound first, const Sound& second, double at, double gain) {
    Mix(first, second, at, gain);
    return first;
}

/// Chords of four beats each on a soft pad, a marimba that wanders over them, and a low note.
Sound Song(double beat, const std::vector<std::vector<int>>& chords, const std::vector<int>& steps, double padGain) {
    const double length = 4 * beat * static_cast<double>(chords.size());
    Sound sound;
    for (std::size_t bar = 0; bar < chords.size(); ++bar) {
        const double at = 4 * beat * static_cast<double>(bar);
        const std::vector<int>& chord = chords[bar];
        for (const int note : chord) Mix(sound, Pad(note, 4 * beat + 0.8), at, padGain);
        Mix(sound, Pad(chord[0] - 12, 4 * beat + 0.8), at, padGain * 1.2);
        for (std::size_t i = 0; i < steps.size(); ++i) {
            if (steps[i] < 0) continue;
            const int note = chord[static_cast<std::size_t>(steps[i]) % chord.size()] +
                             12 * (1 + steps[i] / static_cast<int>(chord.size()));
            Mix(sound, Marimba(note), at + 4 * beat * static_cast<double>(i) / static_cast<double>(steps.size()),
                i % 4 == 0 ? 0.34 : 0.22);
        }
    }
    return Wrapped(Room(sound, 0.35, 1.4), length);
}

// ---- The sounds ----

struct Recipe {
    const char* Name;
    double Peak;    // loudest moment, 1 is full scale
    std::function<Sound()> Make;
};

const Recipe Recipes[] = {
    {"empty", 0, [] { return Silence(0.1); }},

    {"ball_roll", 0.45, [] { return Rolling(2.6, 130, 7, 0.25); }},
    {"ball_gutter", 0.5, [] { return With(Rolling(1.9, 210, 11, 0.5), Thud(150, 70, 0.25), 0, 1.2); }},
    {"ball_hit_lane", 0.7, [] { return Room(With(Thud(170, 62, 0.35), Pin(0.2), 0, 0.15), 0.15, 0.4); }},
    {"ball_throw", 0.4, [] { return Whoosh(0.45, 300, 900); }},
    {"ball_spin", 0.4, [] { return Whoosh(0.4, 500, 1500); }},
    {"pin_soft", 0.5, [] { return Pins(2, 0.15, 0.3); }},
    {"pin_medium", 0.85, [] { return With(Pins(16, 0.55, 0.8), Thud(140, 60, 0.2), 0, 0.7); }},    // the usual hit
    {"pin_hard", 0.95, [] { return With(Pins(32, 0.7, 1), Thud(140, 55, 0.25), 0, 1); }},

    {"strike", 0.8,
     [] {
         return With(Melody(Bell, {{0, 72}, {0.09, 76}, {0.18, 79}, {0.30, 84, 1.2}, {0.30, 79, 0.7}}), Cheer(1.6),
                     0.25, 0.5);
     }},
    {"spare", 0.75,
     [] {
         return Melody(Bell, {{0, 72}, {0.12, 79}, {0.24, 76}});
     }},
    {"split", 0.6,
     [] {
         return Melody(Marimba, {{0, 67}, {0.16, 61}, {0.32, 67, 0.5}});
     }},
    {"nice", 0.65,
     [] {
         return Melody(Marimba, {{0, 72}, {0.1, 76}, {0.2, 79}});
     }},
    {"open", 0.5,
     [] {
         return Melody(Marimba, {{0, 67}, {0.14, 64}});
     }},
    {"miss", 0.5,
     [] {
         return Melody(Marimba, {{0, 64}, {0.18, 60}, {0.36, 55}});
     }},

    {"button", 0.4,
     [] {
         return Struck(620, {{1, 1, 0.07}, {2.4, 0.3, 0.04}});
     }},
    {"tooltip", 0.35,
     [] {
         return Melody(Marimba, {{0, 84, 0.8}, {0.05, 88}}, 0.15);
     }},
    {"close", 0.35,
     [] {
         return Struck(430, {{1, 1, 0.09}, {2.1, 0.3, 0.05}});
     }},
    {"scroll", 0.25, [] { return Whoosh(0.16, 900, 1600); }},
    {"bubble", 0.4,
     [] {
         return Make(0.12,
                     [](double t) { return std::sin(Turn * (420 * t + 2600 * t * t)) * std::sin(Pi * t / 0.12); });
     }},

    {"turn_mine", 0.55,
     [] {
         return Melody(Bell, {{0, 74}, {0.13, 81}});
     }},
    {"turn_theirs", 0.45,
     [] {
         return Melody(Bell, {{0, 76}, {0.13, 69}});
     }},
    {"time_ending", 0.4,
     [] {
         return Wrapped(Struck(1100, {{1, 1, 0.05}}), 1);
     }},
    {"time_end", 0.5,
     [] {
         return Melody(Marimba, {{0, 57}, {0.09, 57}, {0.18, 57, 1.2}});
     }},
    {"found", 0.65,
     [] {
         return Melody(Bell, {{0, 67}, {0.1, 72}, {0.2, 76}, {0.3, 79}});
     }},
    {"searching", 0.3,
     [] {
         return Wrapped(Melody(Marimba, {{0, 72}, {0.4, 76, 0.7}, {0.8, 74}, {1.2, 79, 0.7}}), 1.6);
     }},
    {"welcome", 0.5,
     [] {
         return With(Cheer(2.2), Melody(Bell, {{0, 72}, {0.15, 79}}), 0.2, 0.5);
     }},
    {"crowd", 0.22, [] { return Looped(Murmur(7), 1); }},

    {"count", 0.3,
     [] {
         return Struck(1320, {{1, 1, 0.06}, {2, 0.3, 0.03}});
     }},
    {"coin", 0.45,
     [] {
         return Melody(Bell, {{0, 88, 0.7}, {0.07, 93}}, 0.15);
     }},
    {"coins", 0.5,
     [] {
         return Melody(Bell, {{0, 84}, {0.06, 88}, {0.12, 91}, {0.2, 96, 1.1}}, 0.2);
     }},
    {"success", 0.6,
     [] {
         return Melody(Bell, {{0, 72}, {0.12, 76}, {0.24, 79}, {0.4, 84}});
     }},
    {"fail", 0.45,
     [] {
         return Melody(Marimba, {{0, 62}, {0.16, 58}, {0.34, 53}});
     }},
    {"upgrade", 0.6,
     [] {
         return With(Whoosh(0.6, 300, 1800), Melody(Bell, {{0, 76}, {0.08, 81}, {0.16, 88}}), 0.35, 0.5);
     }},
    {"luck", 0.5,
     [] {
         return Melody(Bell, {{0, 81}, {0.07, 85}, {0.14, 88}, {0.21, 93}}, 0.4);
     }},
    {"critical", 0.6, [] { return With(Thud(220, 80, 0.3), Whoosh(0.35, 600, 2600), 0, 1.5); }},
    {"focus", 0.45, [] { return Shaped(Pad(69, 1.8), Swell(0.4, 1.8)); }},

    {"chest_fall", 0.7, [] { return Room(With(Thud(150, 50, 0.4), Pins(3, 0.15, 0.3), 0.03, 0.3), 0.2, 0.5); }},
    {"chest_jump", 0.45, [] { return With(Whoosh(0.25, 300, 700), Thud(170, 80, 0.2), 0.25, 0.6); }},
    {"chest_open", 0.75,
     [] {
         return With(With(Thud(120, 45, 0.5), Whoosh(0.7, 2400, 300), 0, 2),
                     Melody(Bell, {{0, 79}, {0.08, 84}, {0.16, 91}}), 0.1, 0.5);
     }},
    {"wheel", 0.35,
     [] {
         Sound ticks;
         double at = 0;
         for (int i = 0; at < 3.4; ++i, at += 0.045 + 0.0009 * i * i / 4)
             Mix(ticks, Struck(1500, {{1, 1, 0.03}, {2.7, 0.4, 0.02}}), at, Chance(0.8, 1));
         return ticks;
     }},
    {"wheel_stop", 0.6,
     [] {
         return Melody(Bell, {{0, 79}, {0.1, 83}, {0.2, 86}, {0.32, 91}});
     }},

    {"win", 0.45,
     [] {
         return Song(0.4, {{60, 64, 67}, {65, 69, 72}}, {0, 2, 4, 2, 5, 4, 2, 1}, 0.07);
     }},
    {"lose", 0.35,
     [] {
         return Song(0.6, {{57, 60, 64}, {53, 57, 60}}, {4, -1, 2, -1, 1, -1, -1, -1}, 0.08);
     }},
    {"menu_music", 0.5,
     [] {
         return Song(0.7,
                     {{60, 64, 67, 71},
                      {57, 60, 64, 67},
                      {53, 57, 60, 64},
                      {55, 59, 62, 64},
                      {60, 64, 67, 71},
                      {52, 55, 59, 62},
                      {53, 57, 60, 64},
                      {55, 60, 62, 67}},
                     {0, -1, 2, 3, 5, -1, 3, 2}, 0.08);
     }},
};

void WriteWav(const std::string& path, Sound sound, double peak) {
    double loudest = 1e-9;
    for (const double value : sound) loudest = std::max(loudest, std::abs(value));
    std::vector<std::int16_t> samples;
    for (const double value : sound)
        samples.push_back(static_cast<std::int16_t>(std::lround(32767 * peak * value / loudest)));

    const auto bytes = static_cast<std::uint32_t>(samples.size() * 2);
    std::FILE* file = std::fopen(path.c_str(), "wb");
    if (!file) throw std::runtime_error("cannot write " + path);
    const auto put = [&](std::uint32_t number, int size) {
        std::fwrite(&number, 1, static_cast<std::size_t>(size), file);
    };
    std::fputs("RIFF", file), put(36 + bytes, 4), std::fputs("WAVEfmt ", file), put(16, 4), put(1, 2), put(1, 2);
    put(static_cast<std::uint32_t>(Rate), 4), put(static_cast<std::uint32_t>(Rate) * 2, 4), put(2, 2), put(16, 2);
    std::fputs("data", file), put(bytes, 4);
    std::fwrite(samples.data(), 2, samples.size(), file);
    std::fclose(file);
}

}    // namespace

int main(int count, char** arguments) {
    const std::string folder = count > 1 ? arguments[1] : ".";
    for (const Recipe& recipe : Recipes) WriteWav(folder + "/" + recipe.Name + ".wav", recipe.Make(), recipe.Peak);
}
