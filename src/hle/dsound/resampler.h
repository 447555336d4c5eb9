// Brings sound of any rate to the mixer's, by linear interpolation between neighbouring frames.
#pragma once

#include "guest/types.h"

namespace hle {

/// A place in sample data, in frames with 32 binary places.
using Position = u64;

constexpr Position position_of_frame(u32 frame) {
    return Position{frame} << 32;
}

/// Interleaved 16-bit samples.
struct Frames {
    const s16* samples;
    u32 stride;  // samples from one frame to the next
};

/// Makes `count` samples for each channel, in the range of the 16-bit samples. It reads the frame at each position
/// and the one behind it. The channels' results begin `out_stride` apart.
void resample(Frames frames, u32 channels, Position position, Position step, u32 count, f32* out, u32 out_stride);

/// out[i] += in[i] * gain, while the gain grows by `step` before each sample.
void add_with_ramp(const f32* in, u32 count, f32 gain, f32 step, f32* out);

}  // namespace hle
