// Takes the words of commands apart.
#include "nv2a/chip/push_buffer_walker.h"

#include <algorithm>
#include <cstdio>

#include "guest/memory.h"
#include "nv2a/chip/draw_dispatch.h"
#include "nv2a/chip/gpu_renderer.h"
#include "runtime/log_limit.h"

namespace nv2a {

namespace {

constexpr u32 word_size = sizeof(u32);

void jump(PushBuffer& buffer, u32 target) {
    ++buffer.jumps;
    buffer.get = target;
}

void call(PushBuffer& buffer, u32 target) {
    if (!buffer.is_in_call) {
        ++buffer.calls;
        buffer.is_in_call = true;
        buffer.return_address = buffer.get;
        buffer.get = target;
    }
}

void end_call(PushBuffer& buffer) {
    if (buffer.is_in_call) {
        buffer.is_in_call = false;
        buffer.get = buffer.return_address;
    }
}

void begin_command(PushBuffer& buffer, u32 word) {
    constexpr u32 goes_elsewhere = 3, is_no_method = 0x3'0000;  // bits that methods leave free
    const u32 target = word & 0x0FFF'FFFC;
    const bool is_long_jump = (word & goes_elsewhere) == 1, is_call = (word & goes_elsewhere) == 2;
    const bool is_short_jump = !(word & goes_elsewhere) && word >> 29 == 1;
    const bool is_return = !(word & goes_elsewhere) && word >> 16 == 2;
    if (is_long_jump || is_short_jump) {
        jump(buffer, target);
    } else if (is_return) {
        end_call(buffer);
    } else if (is_call) {
        call(buffer, target);
    } else if (word & (goes_elsewhere | is_no_method)) {
        ++buffer.unknown_words;
    } else {
        constexpr u32 same_method = 2;
        buffer.words_left = word >> 18 & 0x7FF;
        buffer.subchannel = word >> 13 & 7;
        buffer.method = word & 0x1FFC;
        buffer.increases = word >> 29 != same_method;
    }
}

void carry_out_words(PushBuffer& buffer, GraphicsChip& chip, u32 put) {
    const u32 end = put > buffer.get && put < guest::ram_size ? put : guest::ram_size;
    const u32 count = std::min(buffer.words_left, (end - buffer.get) / word_size);
    const auto* const words = guest::host<const u32>(guest::contiguous_window + buffer.get);
    nv2a_pb_exec_methods(chip, buffer.subchannel, buffer.method, {words, count}, buffer.increases);
    buffer.method += buffer.increases ? count * word_size : 0;
    buffer.words_left -= count;
    buffer.words += count;
    buffer.get += count * word_size;
}

/// Carries out the next command, or as many of its words as lie before `put`.
void step(PushBuffer& buffer, GraphicsChip& chip, u32 put) {
    if (buffer.words_left) {
        carry_out_words(buffer, chip, put);
        return;
    }
    const u32 word = *guest::host<u32>(guest::contiguous_window + buffer.get);
    buffer.get += word_size;
    ++buffer.words;
    begin_command(buffer, word);
}

/// Notices streams that never reach their end.
class EndlessStream {
  public:
    /// To be asked after each step.
    bool is_noticed(const PushBuffer& buffer) {
        constexpr u32 most_words = 4 << 20;  // more than any title hands over at a time
        if (buffer.jumps != jumps_) {
            jumps_ = buffer.jumps;
            // A called block comes to the same places again, and may be called from many others.
            const Place place{buffer.get, buffer.is_in_call ? buffer.return_address : outside_calls};
            if (place == remembered_) {
                return true;
            }
            // Looks out for one place at a time, each time for twice as long: so it meets rounds of any length.
            if (++jumps_since_ == patience_) {
                remembered_ = place;
                patience_ *= 2;
                jumps_since_ = 0;
            }
        }
        return buffer.words - first_word_ > most_words;
    }

    /// The title has written more.
    void begin(const PushBuffer& buffer) { *this = EndlessStream{buffer}; }

    explicit EndlessStream(const PushBuffer& buffer) : first_word_(buffer.words), jumps_(buffer.jumps) {}

  private:
    static constexpr u32 outside_calls = ~0u;
    struct Place {
        u32 get, return_address;
        bool operator==(const Place&) const = default;
    };

    u32 first_word_;
    u32 jumps_;                             // as of the latest one
    Place remembered_{~0u, outside_calls};  // a place that a jump has led to
    u32 patience_ = 1, jumps_since_ = 0;
};

}  // namespace

void push_buffer_walk(PushBuffer& buffer, GraphicsChip& chip, DmaRegisters& registers) {
    constexpr u32 physical = 0x0FFF'FFFC;
    EndlessStream endless(buffer);
    for (u32 last_put = registers.get;;) {
        const u32 put = registers.put;
        if (put != last_put) {
            ++buffer.segments;
            endless.begin(buffer);
            last_put = put;
        }
        const bool is_lost = buffer.get >= guest::ram_size || endless.is_noticed(buffer);
        if (is_lost) {
            static runtime::LogLimit limit(8);
            if (limit.passes()) {
                std::fprintf(stderr, "  [NV2A] commands before 0x%08X never come to their end: given up at 0x%08X\n",
                             put, buffer.get);
            }
            buffer.get = put & physical;
            buffer.words_left = 0;
            buffer.is_in_call = false;
        }
        const bool is_done = buffer.get == (put & physical);
        if (is_done && chip.draws_on_card) {
            nv2a_gpu_rest();
        } else if (is_done) {
            finish_software_draws(chip);
        }
        registers.get.store(is_done ? put : buffer.get | (put & ~physical), std::memory_order_release);
        if (is_done) {
            return;
        }
        step(buffer, chip, put & physical);
    }
}

}  // namespace nv2a
