// Finds the loudness of voices in stereo and 5.1.
#include "hle/dsound/voice_loudness.h"

#include <algorithm>
#include <cmath>

namespace hle {

f32 g_distance_factor = 1;
f32 g_rolloff_factor = 1;

static void find_stereo_gains(const Voice& voice, Gains& gains);
static void find_surround_gains(const Voice& voice, Gains& gains);

void find_gains(const Voice& voice, u32 speakers, Gains& gains) {
    if (speakers == 2) {
        find_stereo_gains(voice, gains);
    } else {
        find_surround_gains(voice, gains);
    }
}

f32 gain_of_level(s32 level) {
    constexpr s32 loudest = 6000;  // a thousandfold; beyond it numbers would overflow
    return level < -9999 ? 0 : std::pow(10.0f, static_cast<f32>(std::min(level, loudest)) / 2000);
}

namespace {

enum Speaker : u8 { FrontLeft, FrontRight, Centre, LowFrequency, BackLeft, BackRight };

// The first mix bins are speakers, those behind them are inputs of the console's effects.
constexpr Speaker bin_speakers[] = {FrontLeft, FrontRight, Centre,     LowFrequency, BackLeft,
                                    BackRight, FrontLeft,  FrontRight, BackLeft,     BackRight};
constexpr u32 speaker_bins = std::size(bin_speakers);
constexpr f32 centre_in_stereo = 0.707f;

/// Where a 3-D voice is heard: 1 is as loud as it gets, and -1 to 1 goes from left to right.
struct Place {
    f32 loudness;
    f32 side;
};

/// Some voices end at their greatest distance. If the world's scale lets that lie within the least one, steps from the
/// other end of a hall would be as loud as the hero's own, and gone with one step more.
bool would_never_fade(const Voice& voice) {
    return voice.ends_at_max_distance && voice.max_distance > voice.min_distance &&
           voice.max_distance * g_distance_factor <= voice.min_distance;
}

f32 loudness_at(const Voice& voice, f32 distance) {
    const f32 near = voice.min_distance, far = voice.max_distance;
    if (would_never_fade(voice)) {
        return std::clamp((far - distance) / (far - near), 0.0f, 1.0f);
    }
    const f32 scaled = std::min(far, distance * g_distance_factor);
    return near >= scaled || near <= 0 ? 1 : near / ((scaled - near) * g_rolloff_factor + near);
}

Place place_of(const Voice& voice) {
    const f32 distance = std::sqrt(voice.x * voice.x + voice.y * voice.y + voice.z * voice.z);
    const f32 scaled = std::min(voice.max_distance, distance * g_distance_factor);
    return {loudness_at(voice, distance), scaled > 0.001f ? voice.x / (scaled / g_distance_factor) : 0};
}

/// The loudness of a voice at each of its mix bins.
class BinLevels {
  public:
    explicit BinLevels(const Voice& voice) : voice_(voice), common_(voice.volume * voice.headroom) {
        static constexpr u8 front[] = {0, 1};
        bins = voice.bin_count ? voice.bins : front;
        count = voice.bin_count ? voice.bin_count : 2;
        if (voice.is_3d) {
            place_ = place_of(voice);
        }
    }

    f32 of(u32 bin) const {
        const f32 level = voice_.bin_gains[bin] * common_;
        return voice_.is_3d ? level * atten3d(bin) : level;
    }

    /// Whether a bin with a speaker is switched on.
    bool reach_a_speaker(bool with_low_frequencies) const {
        return std::any_of(bins, bins + count, [&](u8 bin) {
            return bin < speaker_bins && (bin != LowFrequency || with_low_frequencies) && voice_.bin_gains[bin] > 0;
        });
    }

    const u8* bins;
    u32 count;

  private:
    f32 atten3d(u32 bin) const {
        if (bin == Centre || bin == LowFrequency) {
            return place_.loudness;
        }
        return place_.loudness * std::min(1.0f, bin % 2 ? 1 + place_.side : 1 - place_.side);
    }

    const Voice& voice_;
    f32 common_;
    Place place_{};
};

/// Of several bins that lead to one speaker the loudest counts. What is no number is silence.
void raise(f32& gain, f32 level) {
    gain = std::max(gain, level);
}

/// Calls a function for each mix bin of the first two channels, which take turns in the list.
template <class Function>
void for_each_bin(const Voice& voice, const BinLevels& levels, Function function) {
    const u32 turns = voice.channels == 1 ? 1 : 2;
    const u32 used = std::min(levels.count, std::max(2u, levels.count / ((voice.channels - 1u) / 2 + 1)));
    for (u32 i = 0; i < used; ++i) {
        function(i % turns, levels.bins[i]);
    }
}

}  // namespace

f32 distance_gain(const Voice& voice) {
    return place_of(voice).loudness;
}

static void find_stereo_gains(const Voice& voice, Gains& gains) {
    const BinLevels levels(voice);
    const bool heard = levels.reach_a_speaker(false);
    for_each_bin(voice, levels, [&](u32 channel, u32 bin) {
        if (heard && (bin == LowFrequency || bin >= speaker_bins)) {
            return;
        }
        // A voice that only feeds effects is heard directly, since the effects are not computed.
        const bool both = !heard || bin == Centre;
        const f32 level = levels.of(bin) * (bin == Centre ? centre_in_stereo : 1);
        if (both || bin % 2 == 0) {
            raise(gains[channel][FrontLeft], level);
        }
        if (both || bin % 2 == 1) {
            raise(gains[channel][FrontRight], level);
        }
    });
}

static void find_surround_gains(const Voice& voice, Gains& gains) {
    const BinLevels levels(voice);
    if (voice.channels > 2) {
        for (u32 channel = 0; channel < std::min<u32>(voice.channels, max_speakers); ++channel) {
            const u32 bin = channel < levels.count ? levels.bins[channel] : channel;
            if (bin < speaker_bins) {
                raise(gains[channel][bin_speakers[bin]], levels.of(bin));
            }
        }
        return;
    }
    const bool heard = levels.reach_a_speaker(true);
    for_each_bin(voice, levels, [&](u32 channel, u32 bin) {
        if (!heard) {
            raise(gains[channel][FrontLeft], levels.of(bin));
            raise(gains[channel][FrontRight], levels.of(bin));
        } else if (bin < speaker_bins) {
            raise(gains[channel][bin_speakers[bin]], levels.of(bin));
        }
    });
}

}  // namespace hle
