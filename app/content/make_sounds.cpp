// Makes the sounds of the game by calculation. Run scripts/make-sounds, which builds this and packs
// what it writes.
//
// All tunes keep to the scale of F major, so that whatever sounds over the music fits it.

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
using Curve = std::function<double(double)>;    // over the seconds

std::mt19937 g_random(7);
double Chance(double low, double high) { return std::uniform_real_distribution<double>(low, high)(g_random); }

// ---- Building blocks ----

std::size_t Samples(double seconds) { return static_cast<std::size_t>(std::lround(seconds * Rate)); }
Sound Silence(double seconds) { return Sound(Samples(seconds)); }

Sound Make(double seconds, const Curve& valueAt) {
    Sound sound = Silence(seconds);
    for (std::size_t i = 0; i < sound.size(); ++i) sound[i] = valueAt(static_cast<double>(i) / Rate);
    return sound;
}
Sound Noise(double seconds) {
    return Make(seconds, [](double) { return Chance(-1, 1); });
}

void Mix(Sound& into, const Sound& what, double at, double gain = 1) {
    const std::size_t start = Samples(at);
    if (into.size() < start + what.size()) into.resize(start + what.size());
    for (std::size_t i = 0; i < what.size(); ++i) into[start + i] += gain * what[i];
}

struct Layer {
    Sound What;
    double At = 0, Gain = 1;
    double Right = 0.5;    // 0: only on the left
};
Sound Together(const std::vector<Layer>& layers) {
    Sound sound;
    for (const Layer& layer : layers) Mix(sound, layer.What, layer.At, layer.Gain);
    return sound;
}

/// What comes out of the two loudspeakers; mostly the same.
struct Take {
    Sound Left, Right;
    Take(Sound both) : Left(std::move(both)) {}
    Take(Sound left, Sound right) : Left(std::move(left)), Right(std::move(right)) {}
};
/// Each layer in its place. Both sides hear it at the same moment: a phone plays them as one, and nothing cancels out.
Take SideBySide(const std::vector<Layer>& layers) {
    Take take{{}, {}};
    for (const Layer& layer : layers) {
        Mix(take.Left, layer.What, layer.At, layer.Gain * std::sqrt(1 - layer.Right));
        Mix(take.Right, layer.What, layer.At, layer.Gain * std::sqrt(layer.Right));
    }
    return take;
}

Sound Shaped(Sound sound, const Curve& gainAt) {
    for (std::size_t i = 0; i < sound.size(); ++i) sound[i] *= gainAt(static_cast<double>(i) / Rate);
    return sound;
}
/// In and out within these seconds.
Curve Edges(double length, double in, double out) {
    return [=](double t) { return std::clamp(std::min(t / in, (length - t) / out), 0.0, 1.0); };
}

enum class Keep { Low, Band, High };
/// Keeps what lies below, around or above a frequency, which may move.
Sound Filtered(const Sound& in, Keep part, const Curve& frequencyAt, double sharpness = 0.7) {
    Sound out(in.size());
    double first = 0, second = 0;
    for (std::size_t i = 0; i < in.size(); ++i) {
        const double g = std::tan(Pi * std::min(frequencyAt(static_cast<double>(i) / Rate), 18000.0) / Rate);
        const double band = (first + g * (in[i] - second)) / (1 + g * (g + 1 / sharpness));
        const double low = second + g * band;
        first = 2 * band - first;
        second = 2 * low - second;
        out[i] = part == Keep::Low ? low : part == Keep::Band ? band / sharpness : in[i] - band / sharpness - low;
    }
    return out;
}
Sound Filtered(const Sound& in, Keep part, double frequency, double sharpness = 0.7) {
    return Filtered(
        in, part, [=](double) { return frequency; }, sharpness);
}

struct Mode {
    double Frequency, Gain, Decay;    // Decay: seconds until it has all but gone
};
/// A body that rings in its own tones when something pushes it.
Sound Ring(const Sound& push, const std::vector<Mode>& body) {
    double longest = 0;
    for (const Mode& mode : body) longest = std::max(longest, mode.Decay);
    Sound sound(push.size() + Samples(longest));
    for (const Mode& mode : body) {
        const double turn = Turn * mode.Frequency / Rate, kept = std::exp(-6.9 / (mode.Decay * Rate));
        double last = 0, before = 0;
        for (std::size_t i = 0; i < sound.size(); ++i) {
            const double pushed = i < push.size() ? push[i] * mode.Gain * std::sin(turn) : 0;
            const double value = pushed + 2 * kept * std::cos(turn) * last - kept * kept * before;
            before = last;
            last = value;
            sound[i] += value;
        }
    }
    return sound;
}
/// The harder two things are, the shorter they touch and the more treble there is.
Sound Blow(double seconds) {
    return Make(seconds, [=](double t) { return 2 / (seconds * Rate) * std::pow(std::sin(Pi * t / seconds), 2); });
}

/// The echo of a room, cut off where it is no longer heard. Two sides with other spreads sound wide.
Sound Room(const Sound& dry, double share = 0.2, double seconds = 0.7, double spread = 0) {
    Sound echo(dry.size() + Samples(seconds));
    for (const double delay : {0.0253, 0.0269, 0.0290, 0.0307, 0.0322, 0.0338, 0.0353, 0.0367}) {
        const std::size_t step = Samples(delay + spread);
        const double kept = std::pow(0.001, delay / seconds);
        Sound line(echo.size());
        double dull = 0;
        for (std::size_t i = 0; i < echo.size(); ++i) {
            dull += 0.6 * ((i >= step ? line[i - step] : 0) - dull);    // walls swallow the treble first
            line[i] = (i < dry.size() ? dry[i] : 0) + kept * dull;
            echo[i] += 0.2 * (line[i] - (i < dry.size() ? dry[i] : 0));
        }
    }
    for (const double delay : {0.0126, 0.0100, 0.0077}) {    // blurs the single echoes
        const std::size_t step = Samples(delay + spread);
        Sound line(echo.size());
        for (std::size_t i = 0; i < echo.size(); ++i) {
            const double back = i >= step ? line[i - step] : 0;
            line[i] = echo[i] + 0.5 * back;
            echo[i] = back - 0.5 * line[i];
        }
    }
    for (std::size_t i = 0; i < echo.size(); ++i) echo[i] = share * echo[i] + (i < dry.size() ? dry[i] : 0);

    double loudest = 0;
    for (const double value : echo) loudest = std::max(loudest, std::abs(value));
    while (!echo.empty() && std::abs(echo.back()) < 0.002 * loudest) echo.pop_back();
    return Shaped(echo, Edges(static_cast<double>(echo.size()) / Rate, 1e-9, 0.03));
}

/// What runs over the end comes in again at the start, so that a loop has no seam.
Sound Wrapped(const Sound& sound, double seconds) {
    Sound loop = Silence(seconds);
    for (std::size_t i = 0; i < sound.size(); ++i) loop[i % loop.size()] += sound[i];
    return loop;
}
/// The same for what never pauses: its last second fades into the first.
Sound Looped(const Sound& sound) {
    const double length = static_cast<double>(sound.size()) / Rate;
    return Wrapped(Shaped(sound, [=](double t) { return std::sqrt(Edges(length, 1, 1)(t)); }), length - 1);
}

// ---- Wood, metal, air ----

/// A pin is maple under a hard skin: a hollow knock, two clear tones above that do not fit together, and a click.
Sound Pin(double hardness, double size = Chance(0.9, 1.12)) {
    Sound sound = Ring(Blow(0.0004 - 0.0003 * hardness), {{540 * size, 0.7, 0.07},
                                                          {860 * size, -Chance(0.5, 0.8), 0.07},
                                                          {1340 * size, Chance(0.8, 1.1), 0.08},
                                                          {2950 * size, -Chance(0.9, 1.3), 0.055},
                                                          {4700 * size, Chance(0.5, 0.9), 0.03}});
    Mix(sound, Shaped(Filtered(Noise(0.012), Keep::High, 3500), [](double t) { return std::exp(-400 * t); }), 0,
        0.3 + 0.7 * hardness);
    return sound;
}
/// The first crack, then pins that knock into one another: most of them at once, the last ones softly and far apart.
std::vector<Layer> Pins(int count, double seconds, double hardness) {
    std::vector<Layer> knocks = {{Pin(hardness)}};
    for (int i = 1; i < count; ++i) {
        const double late = std::pow((i - Chance(0, 1)) / (count - 1), 1.5), gain = Chance(0.6, 1.1) * (1 - 0.6 * late);
        const double aside = 0.35 + 0.13 * late;
        knocks.push_back(
            {Pin(hardness * (1 - 0.6 * late)), 0.01 + seconds * late, gain, i % 2 ? 0.5 + aside : 0.5 - aside});
    }
    return knocks;
}
/// What only those nearby hear of two pins that meet: the many short tones between and above those of their bodies,
/// no two alike, and the snap of the plastic coats.
Sound Clack() {
    std::vector<Mode> tones;
    for (const double tone : {1750, 2250, 3600, 5200, 7300, 9800})
        tones.push_back({tone * Chance(0.85, 1.18),
                         (tones.size() % 2 ? -1 : 1) * Chance(0.7, 1.1) * std::pow(tone / 4500, 0.8),
                         75 / (tone + 400)});
    Sound sound = Ring(Blow(0.00007), tones);
    Mix(sound, Shaped(Filtered(Noise(0.012), Keep::Band, 6500, 0.8), [](double t) { return std::exp(-600 * t); }), 0,
        0.5);
    return sound;
}

/// Something heavy on boards. The upper tones are what a phone can play of it.
Sound Thud(double size, double length) {
    return Ring(Blow(0.0012 * size), {{75 / size, 0.3, length},
                                      {148 / size, -0.35, length * 0.8},
                                      {265 / size, 0.5, length * 0.7},
                                      {430 / size, -0.8, length * 0.6},
                                      {690 / size, 0.8, length * 0.4},
                                      {1120 / size, -0.7, length * 0.25}});
}
/// The ball and the pins that it has swept along come to rest behind the lane, where a curtain swallows the treble.
std::vector<Layer> Pit(int count, double at) {
    std::vector<Layer> falls = {{Thud(1.3, 0.2), at, 0.4}};
    for (int i = 0; i < count; ++i)
        falls.push_back({Together({{Pin(0), 0, 1.2}, {Thud(0.6, 0.1), 0, 0.8}}),
                         at + 0.05 + (i + Chance(0, 0.8)) * 0.14, 0.4 * Chance(0.6, 1.1) * (1 - 0.7 * i / count),
                         i % 2 ? 0.2 : 0.8});
    for (Layer& fall : falls) fall.What = Filtered(fall.What, Keep::Low, 1500);
    return falls;
}
Sound Metal(double frequency, double length) {
    return Ring(Blow(0.00012), {{frequency, 1, length},
                                {frequency * 1.73, 0.7, length * 0.7},
                                {frequency * 2.61, 0.5, length * 0.5},
                                {frequency * 3.42, 0.3, length * 0.3}});
}
Sound Air(double seconds, double from, double to) {
    const Sound air = Filtered(
        Noise(seconds), Keep::Band, [=](double t) { return from * std::pow(to / from, t / seconds); }, 1.8);
    return Shaped(air, [=](double t) { return std::pow(std::sin(Pi * std::sqrt(t / seconds)), 2); });
}

/// A rumble with bumps, and ticks that come faster as the ball begins to roll.
Sound Rolling(double seconds, double size, double roughness) {
    const Sound ground = Filtered(Noise(seconds), Keep::Low, 1400 / size);
    const Sound bumps = Filtered(Noise(seconds), Keep::Low, 22);
    Sound sound = Ring(ground, {{95 / size, 0.2, 0.09},
                                {210 / size, 0.3, 0.05},
                                {390 / size, 0.7, 0.035},
                                {640 / size, 1, 0.025},
                                {1050 / size, 1.4, 0.015}});
    sound = Shaped(sound, [&](double t) {
        return std::max(0.2, 1 + roughness * 25 * bumps[std::min(Samples(t), bumps.size() - 1)]);
    });
    for (double at = 0.1; at < seconds - 0.3; at += 0.24 / (1 + 0.5 * at))    // the finger holes pass
        Mix(sound, Ring(Blow(0.0004), {{870 / size, 1, 0.04}, {1750 / size, 0.8, 0.03}, {3100, 0.4, 0.015}}), at,
            Chance(8, 16));
    sound.resize(Samples(seconds));
    return Shaped(sound, Edges(seconds, 0.01, 0.3));
}

// ---- People ----

/// Somebody who talks or shouts: a buzz through the two resonances of a vowel, another with each syllable.
Sound Voice(double seconds, double pitch, double syllable, double rise) {
    static constexpr double Vowels[][2] = {{730, 1090}, {530, 1840}, {300, 2200}, {570, 840}, {440, 1020}, {640, 1190}};
    std::vector<std::size_t> vowels;
    Sound force;
    for (double t = 0; t <= seconds; t += syllable) {
        vowels.push_back(g_random() % std::size(Vowels));
        force.push_back(Chance(0, 1) < 0.25 ? 0 : Chance(0.4, 1));
    }
    const auto number = [=](double t) { return static_cast<std::size_t>(t / syllable); };
    double turns = Chance(0, 1);
    const Sound buzz = Make(seconds, [&](double t) {
        turns += pitch * (1 + rise * t / seconds + 0.06 * std::sin(Turn * 0.7 * t / syllable)) / Rate;
        return (turns - std::floor(turns) - 0.5 + Chance(-0.15, 0.15)) * force[number(t)] *
               std::pow(std::sin(Pi * t / syllable), 2);
    });
    const auto resonance = [&](int which) {
        return Filtered(
            buzz, Keep::Band, [&](double t) { return Vowels[vowels[number(t)]][which]; }, 4);
    };
    return Together({{resonance(0)}, {resonance(1), 0, 0.8}, {Filtered(buzz, Keep::Band, 2700, 4), 0, 0.6}});
}
Sound Murmur(double seconds) {
    Sound sound;
    for (int i = 0; i < 16; ++i) Mix(sound, Voice(seconds, Chance(95, 230), Chance(0.17, 0.3), 0), 0, Chance(0.3, 1));
    return sound;
}
Sound Cheer(double seconds) {
    const Sound breath = Noise(seconds);    // of those further back, who blur into a roar
    Sound sound = Together({{Filtered(breath, Keep::Band, 800, 2), 0, 0.5},
                            {Filtered(breath, Keep::Band, 1300, 2), 0, 0.45},
                            {Filtered(breath, Keep::Band, 2700, 2), 0, 0.25}});
    for (int i = 0; i < 24; ++i) {
        const double at = Chance(0, 0.25), length = Chance(0.5, 0.9) * (seconds - at);
        Mix(sound, Voice(length, Chance(210, 420), length, Chance(0.1, 0.5)), at, Chance(0.4, 1));
    }
    for (int hands = 0; hands < 22; ++hands) {
        const double size = Chance(0.8, 1.3);
        const Sound clap =
            Shaped(Filtered(Noise(0.02), Keep::Band, 1500 * size, 1.2), [](double t) { return std::exp(-250 * t); });
        for (double at = Chance(0.1, 0.5); at < seconds - 0.1; at += Chance(0.17, 0.24))
            Mix(sound, clap, at, Chance(0.5, 1));
    }
    return Shaped(sound,
                  [=](double t) { return std::min(1.0, t / 0.12) * std::pow(std::max(0.0, 1 - t / seconds), 0.8); });
}

// ---- Instruments ----

double Pitch(int note) { return 440 * std::pow(2, (note - 69) / 12.0); }    // 60 is the middle C

Sound Marimba(int note) {
    const double f = Pitch(note);
    return Ring(Blow(0.0009), {{f, 1, 0.6}, {f * 3.93, 0.5, 0.18}, {f * 9.2, 0.4, 0.05}});
}
Sound Bell(int note) {
    const double f = Pitch(note);
    return Ring(Blow(0.0002), {{f, 1, 1}, {f * 2, 0.3, 0.8}, {f * 4.02, 0.35, 0.4}, {f * 6.8, 0.25, 0.22}});
}
Sound Vibes(int note) {
    const double f = Pitch(note);
    return Shaped(Ring(Blow(0.0012), {{f, 1, 2.2}, {f * 4, 0.2, 0.6}, {f * 9.9, 0.15, 0.1}}),
                  [](double t) { return 0.85 + 0.15 * std::cos(Turn * 5 * t); });
}
/// An electric piano.
Sound Keys(int note, double seconds) {
    const double f = Pitch(note), length = seconds + 0.12;
    return Make(length, [=, edges = Edges(length, 0.004, 0.12)](double t) {
        const double wave = std::sin(Turn * f * t), tine = 0.2 * std::exp(-16 * t) * std::sin(Turn * f * 7.02 * t);
        return edges(t) * std::exp(-1.3 * t) * (std::sin(Turn * f * t + (0.3 + 0.9 * std::exp(-5 * t)) * wave) + tine);
    });
}
/// Harmonics that fade the sooner, the higher they are: a plucked bass, or a horn when they stay.
Sound Harmonics(int note, double seconds, int count, double rise, double fade) {
    const double f = Pitch(note), length = seconds + 0.06;
    return Make(length, [=, edges = Edges(length, rise, 0.06)](double t) {
        double value = 0;
        for (int k = 1; k <= count; ++k) value += std::exp(-fade * t * (1 + k)) / k * std::sin(Turn * f * k * t);
        return value * edges(t);
    });
}
Sound Bass(int note, double seconds) { return Harmonics(note, seconds, 7, 0.004, 1.2); }
Sound Horns(const std::vector<int>& notes, double seconds) {
    Sound sound;
    for (const int note : notes) Mix(sound, Harmonics(note, seconds, 12, 0.018, 0.7), Chance(0, 0.006));
    return Filtered(
        sound, Keep::Low, [=](double t) { return 900 + 4200 * std::exp(-5 * t) * std::min(1.0, t / 0.02); }, 0.8);
}

Sound Kick() {
    return Make(0.2, [](double t) {
        return std::sin(Turn * (52 * t + 1.7 * (1 - std::exp(-38 * t)))) * std::exp(-18 * t) *
               Edges(0.2, 0.001, 0.03)(t);
    });
}
Sound Rim() { return Ring(Blow(0.0004), {{480, 0.5, 0.05}, {1650, 1, 0.045}, {2540, 0.6, 0.03}}); }
Sound Hat(double length) {
    return Shaped(Filtered(Noise(length), Keep::High, 7500), [=](double t) { return std::exp(-6 * t / length); });
}

struct Note {
    double At;
    int Pitch;
    double Gain = 1;
};
Sound Melody(Sound (*instrument)(int), const std::vector<Note>& notes) {
    Sound sound;
    for (const Note& note : notes) Mix(sound, instrument(note.Pitch), note.At, note.Gain);
    return sound;
}
/// High little bells in no order: the sparkle on a success.
Sound Glitter(int count, double seconds) {
    Sound sound;
    for (int i = 0; i < count; ++i) {
        const int notes[] = {113, 115, 117, 120, 122};    // 5600 to 9400 Hz
        Mix(sound, Ring(Blow(0.0001), {{Pitch(notes[g_random() % 5]), 1, 0.3}}), seconds * i / count + Chance(0, 0.03),
            Chance(0.2, 0.6) * (1 - 0.7 * i / count));
    }
    return sound;
}

// ---- Music ----

struct Chord {
    int Bass;
    std::vector<int> Notes;
};
const Chord F = {41, {57, 60, 64, 67}}, Dm = {38, {53, 57, 60, 64}}, D7 = {38, {54, 57, 60, 64}},
            Gm = {43, {55, 58, 62, 65}}, C7 = {36, {55, 58, 62, 64}}, Csus = {36, {55, 58, 62, 65}},
            Am = {45, {55, 57, 60, 64}}, Bb = {46, {57, 60, 62, 65}}, Eb = {39, {55, 58, 61, 65}},
            G7 = {43, {53, 57, 59, 64}}, A7 = {45, {55, 58, 61, 65}};

/// A bar has 16 steps; a digit is a hit and how loud it is. The bass plays the root, its fifth, its
/// octave, or leads to the next root. Two bars take turns.
struct Groove {
    const char *Chords[2], *Bass[2], *Kick[2], *Rim[2], *Hat[2];
};
const Groove Easy = {{"7.........5.....", "6.....5........."},
                     {"r.........r...f.", "r.......f.....l."},
                     {"7.........4.....", "7.........4....."},
                     {"....5.......5...", "....5.......5..2"},
                     {"3.5.3.5.3.5.3.5.", "3.5.3.5.3.5.3.52"}};
const Groove Funky = {{"7..5......6..4..", "6.....5...4..5.."},
                      {"r..r..o...r.f.o.", "r..r....f.o...l."},
                      {"8..3......6.....", "8......3..6....."},
                      {"....6..1.1..6...", "....6..1....6.21"},
                      {"425.425.425.4253", "425.425.425.4262"}};
const Groove Quiet = {{"6.......4.......", "5.........4....."},
                      {"r...............", "r...........l..."},
                      {"5...............", "................"},
                      {"........3.......", "........3..1...."},
                      {"..3...3...3...3.", "..3...3...3...32"}};

struct Hit {
    double At;    // in steps, like its length
    char Sign;
    double Length, Loudness;
};
std::vector<Hit> Hits(const std::string& steps) {
    std::vector<Hit> hits;
    for (std::size_t i = 0; i < steps.size(); ++i) {
        if (steps[i] == '.') continue;
        const std::size_t next = std::min(steps.find_first_not_of('.', i + 1), steps.size());
        hits.push_back({static_cast<double>(i), steps[i], static_cast<double>(next - i),
                        (steps[i] - '0') / 9.0 * Chance(0.85, 1)});
    }
    return hits;
}

/// Two loudspeakers. Every other step comes a little late: the music swings.
struct Desk {
    double Step;    // seconds
    Sound Left = {}, Right = {};

    void Play(const Sound& what, double at, double gain, double right = 0.5) {
        const double seconds = (at + static_cast<int>(at) % 2 * 0.16) * Step + Chance(0, 0.006);
        Mix(Left, what, seconds, gain * std::sqrt(1 - right));
        Mix(Right, what, seconds, gain * std::sqrt(right));
    }
};

void PlayBar(Desk& desk, int bar, const Groove& groove, const Chord& chord, const Chord& next) {
    const double start = 16 * bar;
    const int turn = bar % 2;
    for (const Hit& hit : Hits(groove.Chords[turn]))
        for (std::size_t i = 0; i < chord.Notes.size(); ++i)
            for (const int up : {0, 12})    // a phone plays little of the lower octave
                desk.Play(Keys(chord.Notes[i] + up, std::min(hit.Length * desk.Step, 2.0)), start + hit.At,
                          (up ? 0.09 : 0.15) * hit.Loudness, 0.3 + 0.1 * static_cast<double>(i));
    for (const Hit& hit : Hits(groove.Bass[turn])) {
        const int up = hit.Sign == 'f' ? 7 : hit.Sign == 'o' ? 12 : 0;
        desk.Play(Bass(hit.Sign == 'l' ? next.Bass - 1 : chord.Bass + up, std::min(hit.Length * desk.Step * 0.9, 0.7)),
                  start + hit.At, 0.12);
    }
    for (const Hit& hit : Hits(groove.Kick[turn])) desk.Play(Kick(), start + hit.At, 0.5 * hit.Loudness);
    for (const Hit& hit : Hits(groove.Rim[turn])) desk.Play(Rim(), start + hit.At, 0.4 * hit.Loudness, 0.45);
    for (const Hit& hit : Hits(groove.Hat[turn]))
        desk.Play(Hat(hit.Sign == '6' ? 0.2 : 0.05), start + hit.At, 0.45 * hit.Loudness, 0.7);
}

struct Section {
    const Groove& Rhythm;
    std::vector<Chord> Chords;    // one a bar
    Sound (*Lead)(int) = Vibes;
    std::vector<Note> Tune = {};    // At: in steps
};
Take Song(double beatsPerMinute, const std::vector<Section>& sections) {
    Desk desk{15 / beatsPerMinute};
    int bar = 0;
    for (std::size_t part = 0; part < sections.size(); ++part) {
        const auto& [rhythm, chords, lead, tune] = sections[part];
        for (const Note& note : tune) desk.Play(lead(note.Pitch), 16 * bar + note.At, 0.34 * note.Gain, 0.62);
        for (std::size_t i = 0; i < chords.size(); ++i, ++bar)
            PlayBar(desk, bar, rhythm, chords[i],
                    i + 1 < chords.size() ? chords[i + 1] : sections[(part + 1) % sections.size()].Chords[0]);
    }
    const double length = 16 * bar * desk.Step;
    return {Wrapped(Room(desk.Left, 0.18, 1.1), length), Wrapped(Room(desk.Right, 0.18, 1.1, 0.0007), length)};
}

const std::vector<Chord> Stroll = {F, Dm, Gm, C7, F, D7, Gm, Csus}, Bridge = {Bb, Am, Gm, F, Bb, Eb, Gm, Csus},
                         Dusk = {Dm, Gm, C7, F, Bb, Am, Gm, Csus}, Vamp = {Dm, G7, Dm, G7, Dm, G7, Bb, A7},
                         Turnaround = {Gm, C7, F, Bb, Gm, A7, Dm, A7};

// Each goes with eight of these bars.
const std::vector<Note> StrollTune = {
    {2, 69},  {4, 72},   {7, 76, 1.2},   {12, 74},  {16, 72, 1.1},  {26, 69, 0.7},  {29, 72, 0.7},
    {34, 70}, {36, 74},  {39, 77, 1.2},  {44, 76},  {48, 74, 1.1},  {56, 70, 0.7},  {58, 69, 0.8},
    {66, 69}, {68, 72},  {71, 79, 1.2},  {76, 76},  {80, 78, 1.1},  {86, 76, 0.8},  {88, 72, 0.8},
    {98, 74}, {100, 77}, {103, 81, 1.2}, {107, 79}, {112, 77, 1.1}, {118, 74, 0.8}, {120, 72}};
const std::vector<Note> StrollAnswer = {{6, 81, 0.8},   {7, 84},        {34, 82, 0.8}, {36, 81},       {39, 77},
                                        {58, 74, 0.7},  {60, 76, 0.8},  {64, 79, 1.2}, {71, 76},       {74, 72},
                                        {80, 69, 1.1},  {98, 70, 0.8},  {100, 74},     {103, 77, 1.1}, {112, 79, 1.1},
                                        {118, 77, 0.8}, {120, 74, 0.8}, {122, 72, 0.8}};
const std::vector<Note> BridgeTune = {
    {0, 74, 1.2},  {6, 72},       {10, 69},      {16, 72, 1.2}, {22, 67},  {32, 74, 1.2}, {38, 70},      {42, 67},
    {48, 69, 1.2}, {58, 72, 0.7}, {60, 69, 0.7}, {64, 74, 1.2}, {70, 77},  {74, 81},      {80, 79, 1.2}, {86, 77},
    {90, 73},      {96, 74, 1.2}, {100, 77},     {104, 82},     {108, 81}, {112, 79, 1.2}};
const std::vector<Note> DuskTune = {{0, 77},        {10, 76, 0.7}, {16, 74},       {26, 70, 0.7}, {32, 76},
                                    {42, 74, 0.7},  {48, 72},      {58, 69, 0.7},  {64, 74, 1.1}, {70, 77, 0.8},
                                    {74, 81, 0.9},  {80, 79},      {86, 76, 0.7},  {96, 74},      {102, 70, 0.8},
                                    {106, 74, 0.8}, {112, 77},     {118, 74, 0.7}, {122, 72, 0.7}};
const std::vector<Note> VampTune = {{0, 69, 0.8},   {3, 72, 0.8},  {6, 74},       {22, 71, 0.7},  {26, 67, 0.7},
                                    {32, 69, 0.8},  {35, 72, 0.8}, {38, 77},      {54, 76, 0.8},  {58, 74, 0.7},
                                    {64, 81},       {70, 77, 0.8}, {76, 74, 0.7}, {80, 71},       {96, 74},
                                    {100, 77, 0.8}, {104, 81},     {112, 79},     {118, 76, 0.8}, {122, 73, 0.8}};
const std::vector<Note> TurnaroundTune = {{4, 77},        {10, 74, 0.7},  {16, 76},      {26, 72, 0.7}, {32, 69},
                                          {38, 72, 0.8},  {42, 76, 0.8},  {48, 74},      {58, 70, 0.7}, {64, 70, 0.9},
                                          {68, 74, 0.8},  {72, 77},       {80, 76},      {86, 73, 0.8}, {96, 74, 1.1},
                                          {112, 73, 0.8}, {118, 76, 0.8}, {122, 79, 0.7}};

Take MenuMusic() {
    return Song(100, {{Easy, Stroll, Vibes, StrollTune},
                      {Easy, Bridge, Marimba, BridgeTune},
                      {Funky, Stroll, Vibes, StrollAnswer},
                      {Quiet, Dusk, Vibes, DuskTune},
                      {Funky, Stroll}});
}
/// The loudspeakers of the hall, its guests, and now and then somebody's pins. Darker than the menu, and sparse: one
/// has to aim.
Take RoomMusic() {
    Take music = Song(90, {{Easy, Vamp},
                           {Easy, Turnaround, Vibes, TurnaroundTune},
                           {Quiet, Vamp, Marimba, VampTune},
                           {Easy, Turnaround}});
    const double length = static_cast<double>(music.Left.size()) / Rate;
    Sound pins;
    for (const double at : {5.0, 13.5, 24.0, 36.5, 47.0, 61.5, 70.0}) Mix(pins, Together(Pins(9, 0.5, 0.3)), at);
    for (Sound* side : {&music.Left, &music.Right}) {
        const Sound hall = Together({{Looped(Murmur(length + 1)), 0, 0.14}, {pins, 0, 0.12}});
        Mix(*side, Wrapped(Room(Filtered(hall, Keep::Low, 1800), 0.9, 1.6), length), 0);
    }
    return music;
}

// ---- The sounds ----

/// How loud the loudest 0.2 s are, in decibels below full scale, as a phone's small loudspeaker plays them. The ear
/// sums up about as much: measured over longer, what is short would come out too loud. Routine comes with every throw.
constexpr double Touch = -27, Background = -26, Rumble = -25, Routine = -22, Cue = -20, Crash = -18.8, Reward = -18,
                 Result = -15;

double Loudness(const Sound& sound) {
    const Sound heard = Filtered(sound, Keep::High, 450);
    const std::size_t window = Samples(0.2);
    double sum = 0, loudest = 1e-9;
    for (std::size_t i = 0; i < heard.size(); ++i) {
        sum += heard[i] * heard[i] - (i < window ? 0 : heard[i - window] * heard[i - window]);
        loudest = std::max(loudest, sum);
    }
    return 10 * std::log10(loudest / static_cast<double>(window));
}

/// Peaks are rounded off, so that several sounds at once still fit.
double Limited(double value, double peak) {
    const double knee = 0.65 * peak, rest = peak - knee, over = std::abs(value) - knee;
    return over < 0 ? value : std::copysign(knee + rest * std::tanh(over / rest), value);
}

void Save(const std::string& name, double loudness, const Take& take, double peak = 0.62) {
    const double gain = std::pow(10, (loudness - Loudness(take.Left)) / 20);
    const std::uint32_t sides = take.Right.empty() ? 1 : 2, rate = static_cast<std::uint32_t>(Rate);
    std::vector<std::int16_t> samples;
    for (std::size_t i = 0; i < take.Left.size(); ++i)
        for (const Sound* side : {&take.Left, &take.Right})
            if (!side->empty())
                samples.push_back(static_cast<std::int16_t>(std::lround(32767 * Limited(gain * (*side)[i], peak))));

    const auto bytes = static_cast<std::uint32_t>(samples.size() * 2);
    std::FILE* file = std::fopen((name + ".wav").c_str(), "wb");
    if (!file) throw std::runtime_error("cannot write " + name);
    const auto put = [&](std::uint32_t number, std::size_t size) { std::fwrite(&number, 1, size, file); };
    std::fputs("RIFF", file), put(36 + bytes, 4), std::fputs("WAVEfmt ", file), put(16, 4), put(1, 2), put(sides, 2);
    put(rate, 4), put(rate * 2 * sides, 4), put(2 * sides, 2), put(16, 2), std::fputs("data", file), put(bytes, 4);
    std::fwrite(samples.data(), 2, samples.size(), file);
    std::fclose(file);
    g_random.seed(7);    // a change to one sound leaves the others alone
}

/// Pins that fly apart, as wide as they stand before the player.
Take PinCrash(int pins, double seconds, double hardness, const std::vector<Layer>& pit = {}) {
    std::vector<Layer> layers = Pins(pins, seconds, hardness);
    for (int i = 0; i < pins; ++i) {
        const Layer& knock = layers[i];
        layers.push_back({Clack(), knock.At, 0.9 * knock.Gain, knock.Right});
    }
    for (int i = 0; i < 4 * pins; ++i) {    // they go on touching in the air
        const double late = std::pow(Chance(0, 1), 1.5), gain = Chance(0.1, 0.7) * (1 - 0.8 * late);
        layers.push_back({Clack(), 1.2 * seconds * late, 0.9 * gain, Chance(0.05, 0.95)});
    }
    for (const double right : {0.1, 0.9})    // the boards on both sides of them
        layers.push_back(
            {Together({{Thud(0.4, 0.07)}, {Pin(0.2), 0, 0.7}}), seconds * (0.3 + 0.5 * right), 0.6 * hardness, right});
    layers.push_back({Thud(0.55, 0.09), 0, hardness});
    layers.insert(layers.end(), pit.begin(), pit.end());

    const Take dry = SideBySide(layers);
    Take hall{Room(dry.Left, 0.6, 1.4), Room(dry.Right, 0.6, 1.4, 0.0007)};
    const std::size_t length = std::max(hall.Left.size(), hall.Right.size());
    for (Sound* side : {&hall.Left, &hall.Right}) side->resize(length);
    return hall;
}

/// The ball sounds a hit for every pin that it touches itself; in a strike several overlap, and each brings the pins
/// that fall with it.
void MakeLane() {
    Save("ball_throw", Cue - 3, Together({{Air(0.4, 500, 1500)}, {Thud(0.6, 0.1), 0, 0.1}}));
    Save("ball_hit_lane", Rumble, Room(Thud(1, 0.3), 0.15, 0.4));
    Save("ball_roll", Rumble, Rolling(2.8, 1, 0.5));    // from the landing to the pins
    Save("ball_gutter", Rumble, Together({{Thud(0.7, 0.2), 0, 0.5}, {Rolling(1.9, 0.7, 1)}}));
    // With each turn, at a quarter of its volume. The faster the ball turns, the more of them overlap.
    Save("ball_spin", Reward, Shaped(Rolling(0.5, 0.6, 0.2), [](double t) { return std::pow(std::sin(Turn * t), 2); }));

    constexpr double Peak = 0.3;    // as many as five at once
    Save("pin_soft", Crash - 1, PinCrash(4, 0.24, 0.35), Peak);
    Save("pin_medium", Crash, PinCrash(7, 0.36, 0.7, Pit(4, 0.42)), Peak);
    Save("pin_hard", Crash + 2.5, PinCrash(12, 0.42, 1, Pit(6, 0.4)), Peak);
}

void MakeResults() {
    Save("strike", Result,
         Room(Together({{Horns({65, 69, 72}, 0.09), 0, 0.5},
                        {Horns({69, 72, 77}, 0.45), 0.16, 0.6},
                        {Melody(Bell, {{0, 77}, {0.08, 81}, {0.16, 84}, {0.24, 89, 1.2}}), 0, 0.6},
                        {Glitter(14, 0.7), 0.2},
                        {Cheer(2.4), 0.1}})));
    Save("spare", Reward + 1,
         Room(Together({{Melody(Bell, {{0, 77}, {0.1, 81}, {0.2, 84, 1.2}})},
                        {Horns({65, 69, 72}, 0.3), 0.2, 0.4},
                        {Glitter(8, 0.4), 0.2}})));
    Save("nice", Cue, Room(Melody(Marimba, {{0, 77}, {0.07, 81}, {0.14, 84}})));
    Save("open", Cue, Room(Melody(Marimba, {{0, 77}, {0.14, 77, 0.7}})));
    Save("split", Cue, Room(Melody(Marimba, {{0, 77}, {0.16, 70}, {0.16, 84}})));    // one note becomes two far apart
    Save("miss", Cue,
         Room(Together({{Air(0.4, 1500, 400), 0, 0.3}, {Melody(Marimba, {{0, 72}, {0.14, 70}, {0.3, 65, 1.2}})}})));

    Save("luck", Cue, Room(Together({{Melody(Bell, {{0, 81}, {0.06, 84}, {0.12, 89}})}, {Glitter(9, 0.4), 0.1}})));
    Save("critical", Cue, Room(Together({{Thud(0.7, 0.25)}, {Air(0.35, 700, 4200), 0, 0.8}})));
    Save("focus", Cue,
         Shaped(Together({{Keys(65, 1.1)}, {Keys(72, 1.1)}, {Keys(79, 1.1), 0, 0.7}}), Edges(1.2, 0.03, 0.8)));
}

/// A call over the first bars of a song, louder by so many decibels. The result of a match is read for a while.
void SaveResult(const std::string& name, double loudness, Take song, const Sound& call, double louder) {
    const double gain = std::pow(10, (Loudness(song.Left) + louder - Loudness(call)) / 20);
    for (Sound* side : {&song.Left, &song.Right}) Mix(*side, call, 0, gain);
    Save(name, loudness, song);
}

void MakeEnds() {
    const std::vector<Chord> parade = {F, Bb, Gm, C7, F, Dm, Gm, Csus}, regret = {Bb, Am, Gm, F, Bb, Am, Gm, Csus};
    const std::vector<Note> paradeTune = {
        {34, 74}, {36, 77}, {39, 81, 1.2}, {44, 79},      {48, 76, 1.1}, {56, 79, 0.7},  {58, 81, 0.8}, {64, 84, 1.2},
        {71, 81}, {76, 77}, {80, 74, 1.1}, {90, 77, 0.8}, {96, 79, 1.1}, {102, 77, 0.8}, {104, 74},     {112, 72, 1.1}};
    const std::vector<Note> regretTune = {{36, 74, 0.8}, {42, 70, 0.7},  {48, 69, 0.8},  {64, 74, 0.8}, {70, 72, 0.7},
                                          {80, 69, 0.8}, {100, 70, 0.7}, {106, 67, 0.7}, {112, 72, 0.8}};
    SaveResult(
        "win", Reward, Song(112, {{Funky, parade, Vibes, paradeTune}, {Funky, Bridge, Marimba, BridgeTune}}),
        Room(Together({{Horns({65, 69, 72}, 0.12)},
                       {Horns({65, 69, 72}, 0.08), 0.3},
                       {Horns({67, 70, 74}, 0.2), 0.45},
                       {Horns({69, 72, 77}, 1.3), 0.75, 1.1},
                       {Melody(Bell, {{0, 77}, {0.1, 81}, {0.2, 84}, {0.3, 89}, {0.75, 84}, {0.9, 89}}), 0.75, 0.6},
                       {Melody(Vibes, {{0, 77}, {0, 81}, {0.15, 84}}), 2.1, 0.6},
                       {Glitter(16, 1.2), 0.8},
                       {Cheer(3.2), 0.6}})),
        7);
    SaveResult("lose", Cue, Song(84, {{Easy, regret, Vibes, regretTune}, {Quiet, Dusk, Vibes, DuskTune}}),
               Room(Together({{Keys(81, 0.35)},
                              {Keys(79, 0.35), 0.4},
                              {Keys(77, 0.35), 0.8},
                              {Keys(74, 1.8), 1.2},
                              {Keys(65, 1.8), 1.2, 0.5},
                              {Keys(70, 1.8), 1.25, 0.5},
                              {Bass(46, 1.5), 1.2, 0.25}})),
               4);
}

void MakeWindows() {
    Save("empty", -99, Silence(0.1));
    Save("button", Touch, Ring(Blow(0.0006), {{698, 1, 0.13}, {1397, 0.5, 0.07}, {3300, 0.3, 0.015}}));
    Save("close", Touch, Ring(Blow(0.0006), {{523, 1, 0.14}, {1047, 0.6, 0.08}, {2600, 0.3, 0.015}}));
    Save("tooltip", Touch, Melody(Marimba, {{0, 84, 0.8}, {0.06, 89}}));
    Save("scroll", Touch - 2, Air(0.16, 900, 2200));    // the most frequent of all
    Save("bubble", Touch,
         Make(0.12, [](double t) { return std::sin(Turn * (420 * t + 2600 * t * t)) * Edges(0.12, 0.004, 0.1)(t); }));
    const Sound creak = Make(0.4, [](double t) { return std::pow(std::sin(Pi * (50 * t + 90 * t * t)), 1200); });
    Save("pull", Touch,
         Shaped(Filtered(Ring(creak, {{740, 1, 0.02}, {1420, 2, 0.015}, {2600, 3, 0.01}}), Keep::High, 800),
                Edges(0.4, 0.01, 0.15)));

    Save("searching", Touch, Wrapped(Room(Melody(Marimba, {{0, 77}, {0.6, 81, 0.7}, {1.2, 79}, {1.8, 84, 0.7}})), 2.4));
    Save("found", Reward,
         Room(Together(
             {{Melody(Bell, {{0, 72}, {0.08, 77}, {0.16, 81}, {0.24, 84}})}, {Horns({65, 72}, 0.25), 0.24, 0.4}})));
    // The sound of the first turn follows at once, so all of it lies in the beginning.
    Save("welcome", Reward,
         Room(Together({{Cheer(1.4), 0, 0.6},
                        {Horns({65, 69, 72, 77}, 0.3), 0, 0.5},
                        {Melody(Bell, {{0, 77}, {0.07, 81}, {0.14, 84}}), 0, 0.6}})));
    Save("turn_mine", Routine, Room(Melody(Bell, {{0, 77}, {0.12, 84}})));
    Save("turn_theirs", Routine, Room(Melody(Marimba, {{0, 77}, {0.12, 72}})));
    const Sound tick = Ring(Blow(0.0004), {{1320, 1, 0.1}, {2710, 0.4, 0.05}});
    const Sound tock = Ring(Blow(0.0004), {{990, 1, 0.1}, {2030, 0.4, 0.05}});
    Save("time_ending", Touch, Wrapped(Together({{tick}, {tock, 0.5, 0.8}}), 1));
    Save("time_end", Cue, Room(Together({{Horns({60, 65, 72}, 0.07)}, {Horns({60, 65, 72}, 0.4), 0.16}})));
}

void MakePrizes() {
    Save("count", Touch, Ring(Blow(0.0003), {{1397, 1, 0.12}, {2794, 0.4, 0.06}}));
    Save("coin", Routine,
         Room(Together({{Metal(2350, 0.25), 0, 0.6}, {Melody(Bell, {{0, 84}, {0.07, 89}})}}), 0.1, 0.4));
    Sound coins = Melody(Bell, {{0.35, 84, 0.6}, {0.42, 89, 0.6}});
    for (double at = 0; at < 0.5; at += Chance(0.03, 0.07))
        Mix(coins, Metal(Chance(2100, 3300), Chance(0.12, 0.3)), at, Chance(0.4, 1));
    Save("coins", Reward - 2, Room(coins, 0.1, 0.4));

    const Sound rise = Melody(Bell, {{0, 77}, {0.09, 81}, {0.18, 84}, {0.3, 89}});
    Save("success", Routine,    // over the bells of a strike or a spare
         Room(Together({{Keys(72, 0.2)}, {Keys(77, 0.2), 0.08}, {Keys(81, 0.5), 0.16}, {Keys(84, 0.5), 0.16, 0.7}})));
    Save("fail", Routine, Room(Melody(Marimba, {{0, 69}, {0.14, 67}, {0.3, 65}})));
    Save("upgrade", Reward,
         Room(Together({{Metal(1760, 0.35), 0, 0.7},
                        {Air(0.5, 600, 4000), 0, 0.6},
                        {Melody(Bell, {{0.12, 77}, {0.2, 84}, {0.28, 89}})},
                        {Glitter(10, 0.5), 0.28}})));
    Save("premium", Result,
         Room(Together({{Horns({65, 69, 72}, 0.1), 0, 0.5},
                        {Horns({65, 69, 72}, 0.1), 0.18, 0.5},
                        {Horns({69, 72, 77}, 0.7), 0.36, 0.6},
                        {rise, 0.36, 0.7},
                        {Glitter(16, 0.9), 0.4}})));

    Save("chest_fall", Cue,
         Room(Together({{Thud(0.8, 0.3)}, {Metal(1900, 0.08), 0.03, 0.2}, {Thud(0.7, 0.15), 0.2, 0.35}})));
    Save("chest_jump", Cue,    // it lands after 0.42 s
         Together({{Air(0.4, 400, 1200), 0, 0.8}, {Thud(0.6, 0.15), 0.42, 0.6}, {Metal(1900, 0.06), 0.43, 0.15}}));
    Save("chest_open", Result,
         Room(Together({{Thud(0.8, 0.3), 0, 0.8},
                        {Air(0.7, 4500, 700), 0, 0.6},
                        {Horns({65, 72, 77}, 0.4), 0.08, 0.4},
                        {rise, 0.08, 0.6},
                        {Glitter(16, 0.8), 0.1}})));
    Save("card", Cue,
         Room(Together({{Air(0.1, 1800, 4500), 0, 0.8}, {Melody(Bell, {{0.05, 84}, {0.1, 89}}), 0, 0.7}})));

    const Sound air = Noise(3);
    Save("wheel", Touch,    // runs while the wheel turns
         Looped(Together({{Filtered(air, Keep::Band, 420, 2)}, {Filtered(air, Keep::Band, 1100, 3), 0, 0.5}})));
    for (int i = 1; i <= 3; ++i) Save("wheel_pin_" + std::to_string(i), Touch, Pin(0.3, 0.9 + 0.06 * i));
    Save("wheel_stop", Reward, Room(Together({{rise}, {Bell(81), 0.3, 0.7}, {Glitter(8, 0.4), 0.3}})));
    Save("lift", Touch, Air(0.45, 400, 1600));
    Save("stamp", Cue, Room(Together({{Air(0.1, 1200, 2500), 0, 0.7}, {Thud(0.7, 0.2), 0.07}})));    // it falls first
}

}    // namespace

int main() {
    MakeLane();
    MakeResults();
    MakeEnds();
    MakeWindows();
    MakePrizes();
    Save("menu_music", Background, MenuMusic());
    Save("room_music", Background + 3, RoomMusic());    // the rooms play it at 0.6
}
