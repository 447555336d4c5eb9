// The two inner loops of the mixer, four frames at a time.
#include "hle/dsound/resampler.h"

#include <emmintrin.h>

#include <cstring>

namespace hle {

namespace {

/// The fractions of four positions that follow each other.
class Fractions {
  public:
    // Casting to 32 bits drops the whole frames, and the sums wrap in the same way, so a step of
    // more than one frame needs no special case. With a position fraction of 0x80000000 and a step
    // fraction of 0x40000000 the four values are 0.5, 0.75, 0 and 0.25.
    Fractions(Position position, Position step) {
        const u32 fraction = static_cast<u32>(position);
        const u32 move = static_cast<u32>(step);
        now_ = _mm_setr_epi32(static_cast<s32>(fraction), static_cast<s32>(fraction + move),
                              static_cast<s32>(fraction + 2 * move), static_cast<s32>(fraction + 3 * move));
        move_ = _mm_set1_epi32(static_cast<s32>(4 * move));
    }

    /// Values from 0 to 1; the next call gives those of the next four positions.
    __m128 next() {
        // The conversion reads signed words, so the unsigned shift clears the sign bit first. It
        // leaves 24 bits, which a float holds exactly, so the result stays below 1.
        const __m128 result = _mm_mul_ps(_mm_cvtepi32_ps(_mm_srli_epi32(now_, 8)), _mm_set1_ps(0x1p-24f));
        now_ = _mm_add_epi32(now_, move_);
        return result;
    }

  private:
    __m128i now_, move_;
};

/// The signed lower and upper halves of four words.
__m128 lower_halves(__m128i words) {
    // The left shift puts the lower half on top, so that the arithmetic right shift brings it back
    // with its sign: 0x0001FFFF gives -1.
    return _mm_cvtepi32_ps(_mm_srai_epi32(_mm_slli_epi32(words, 16), 16));
}

__m128 upper_halves(__m128i words) {
    return _mm_cvtepi32_ps(_mm_srai_epi32(words, 16));
}

__m128 between(__m128 a, __m128 b, __m128 fraction) {
    return _mm_add_ps(a, _mm_mul_ps(_mm_sub_ps(b, a), fraction));
}

__m128i load_32(const s16* samples) {
    // Two samples from an address that need not be aligned, since a mono position can begin at any
    // sample.
    return _mm_loadu_si32(samples);
}

__m128i load_64(const s16* samples) {
    return _mm_loadl_epi64(reinterpret_cast<const __m128i*>(samples));
}

/// Mono: a frame and its follower are one word.
void resample_mono(const s16* samples, Position position, Position step, u32 count, f32* out) {
    Fractions fractions(position, step);
    // Each round writes four results, so the count must be a multiple of four.
    for (u32 i = 0; i < count; i += 4, position += 4 * step) {
        // The unpacking keeps the words in the order of their positions, to match the order of the
        // fractions. The lower half of a word is the frame, the upper half its follower.
        const __m128i pairs = _mm_unpacklo_epi64(
            _mm_unpacklo_epi32(load_32(samples + (position >> 32)), load_32(samples + ((position + step) >> 32))),
            _mm_unpacklo_epi32(load_32(samples + ((position + 2 * step) >> 32)),
                               load_32(samples + ((position + 3 * step) >> 32))));
        _mm_storeu_ps(out + i, between(lower_halves(pairs), upper_halves(pairs), fractions.next()));
    }
}

/// Stereo: each frame is a word, its follower the next one.
void resample_stereo(const s16* samples, Position position, Position step, u32 count, f32* left, f32* right) {
    Fractions fractions(position, step);
    for (u32 i = 0; i < count; i += 4, position += 4 * step) {
        // The lower half of `first` holds the frames at positions 0 and 1, the upper half their
        // followers; `second` has the same for 2 and 3.
        const __m128i first = _mm_unpacklo_epi32(load_64(samples + 2 * (position >> 32)),
                                                 load_64(samples + 2 * ((position + step) >> 32)));
        const __m128i second = _mm_unpacklo_epi32(load_64(samples + 2 * ((position + 2 * step) >> 32)),
                                                  load_64(samples + 2 * ((position + 3 * step) >> 32)));
        const __m128i frames = _mm_unpacklo_epi64(first, second);
        const __m128i followers = _mm_unpackhi_epi64(first, second);
        // Taken once for both channels, because next() moves on with each call.
        const __m128 fraction = fractions.next();
        _mm_storeu_ps(left + i, between(lower_halves(frames), lower_halves(followers), fraction));
        _mm_storeu_ps(right + i, between(upper_halves(frames), upper_halves(followers), fraction));
    }
}

/// Any number of channels, one frame after the other.
void resample_frames(Frames frames, u32 channels, Position position, Position step, u32 count, f32* out,
                     u32 out_stride) {
    for (u32 i = 0; i < count; ++i, position += step) {
        const s16* const frame = frames.samples + frames.stride * (position >> 32);
        // The same upper 24 bits as in Fractions, so that the frames left over by the fast loops
        // are weighted alike.
        const f32 fraction = static_cast<f32>(static_cast<u32>(position) >> 8) * 0x1p-24f;
        for (u32 channel = 0; channel < channels; ++channel) {
            const f32 a = frame[channel];
            const f32 b = frame[channel + frames.stride];
            out[channel * out_stride + i] = a + (b - a) * fraction;
        }
    }
}

}  // namespace

void resample(Frames frames, u32 channels, Position position, Position step, u32 count, f32* out, u32 out_stride) {
    // With a count of 10 the fast loop makes 8 frames, and the last call below makes 2 more from
    // `position + 8 * step`.
    const u32 in_fours = count & ~3u;
    if (frames.stride == 1) {
        resample_mono(frames.samples, position, step, in_fours, out);
    } else if (frames.stride == 2 && channels == 2) {
        resample_stereo(frames.samples, position, step, in_fours, out, out + out_stride);
    } else {
        // This loop takes any count, so nothing is left over for the call below.
        return resample_frames(frames, channels, position, step, count, out, out_stride);
    }
    resample_frames(frames, channels, position + in_fours * step, step, count - in_fours, out + in_fours, out_stride);
}

void add_with_ramp(const f32* in, u32 count, f32 gain, f32 step, f32* out) {
    // The first sample already gets one step: a gain of 0.5 and a step of 0.1 give 0.6, 0.7, 0.8
    // and 0.9.
    __m128 gains = _mm_add_ps(_mm_set1_ps(gain), _mm_mul_ps(_mm_set1_ps(step), _mm_setr_ps(1, 2, 3, 4)));
    const __m128 move = _mm_set1_ps(4 * step);
    u32 i = 0;
    for (; i + 4 <= count; i += 4, gains = _mm_add_ps(gains, move)) {
        _mm_storeu_ps(out + i, _mm_add_ps(_mm_loadu_ps(out + i), _mm_mul_ps(_mm_loadu_ps(in + i), gains)));
    }
    for (; i < count; ++i) {
        // Counted from the original gain, so the ramp goes on where the fours ended; in the
        // example above, sample 4 gets 1.0. The caller's gain is not changed.
        out[i] += in[i] * (gain + step * static_cast<f32>(i + 1));
    }
}

}  // namespace hle
