// A fixed mix in the place of the console's effects, and answers to commands.
#include "audio/apu_dsp.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>

#include "guest/devices.h"

namespace audio {

namespace {

/// Whether even bins go to the left and odd ones to the right; else only the first two are heard.
bool mixes_all_bins() {
    // The variable is read once, at the first call. Unset or empty counts as on; "0", and text
    // that atoi can't read as a number, turn it off.
    static const bool result = [] {
        const char* const value = std::getenv("RECOMP_APU_MIXDOWN_ALL");
        return !value || !*value || std::atoi(value) != 0;
    }();
    return result;
}

// The clamp comes before the cast, because a float outside the range of s16 has no defined
// conversion. 1.0 and anything above gives 32767, -1.0 gives -32767, and 0.5 gives 16383, as the
// fraction is cut off.
s16 convert(f32 value) {
    return static_cast<s16>(32767 * std::clamp(value, -1.0f, 1.0f));
}

/// Whether a word is plain memory, which can be looked at from here.
bool is_memory(u32 address) {
    return guest::memory_is_mapped(address, 4) &&
           std::ranges::none_of(guest::devices(), [&](const guest::Device& device) {
               // Four bytes are tested, not one. With a device at 0x1000, the word at 0xFFD
               // reaches into it and is refused, while the one at 0xFFC ends just before it.
               return address + 4 > device.address && address < device.address + device.size;
           });
}

struct Doorbell {
    u32 address;
    u32 commands = 0;
};

std::vector<Doorbell> find_doorbells() {
    std::vector<Doorbell> doorbells;
    const char* const list = std::getenv("RECOMP_APU_DSP_ACK");
    for (const u32 address : parse_doorbells(list ? list : "")) {
        if (is_memory(address)) {
            doorbells.push_back({address});
        }
    }
    if (!doorbells.empty()) {
        std::fprintf(stderr, "[APU] DSP doorbell ack: %zu address(es), first 0x%08X\n", doorbells.size(),
                     doorbells[0].address);
    }
    return doorbells;
}

}  // namespace

// Fills the slot that apu.frame chooses, modulo 8, and leaves the counting of frames to the
// caller.
void mcpx_apu_dsp_frame(MCPXAPUState& apu, const MixBins& bins) {
    const u32 used_bins = mixes_all_bins() ? bin_count : 2;
    auto& frame = apu.monitor[apu.frame % monitor_frames];
    for (u32 i = 0; i < frame_samples; ++i) {
        f32 left = 0, right = 0;
        for (u32 bin = 0; bin < used_bins; bin += 2) {
            left += bins[bin][i];
            right += bins[bin + 1][i];
        }
        frame[i] = {convert(left), convert(right)};
    }
}

void mcpx_apu_dsp_ack_poll() {
    constexpr u32 logged_commands = 3;
    // The list is parsed and tested at the first poll, so an address that is not mapped by then
    // stays out for good.
    static std::vector<Doorbell> doorbells = find_doorbells();
    for (Doorbell& doorbell : doorbells) {
        volatile u32& command = *guest::host<volatile u32>(doorbell.address);
        if (const u32 value = command) {
            // The count goes on after the third command; just the messages stop.
            if (doorbell.commands++ < logged_commands) {
                std::fprintf(stderr, "[APU] DSP doorbell 0x%08X: command 0x%08X acknowledged\n", doorbell.address,
                             value);
            }
            command = 0;
        }
    }
}

std::vector<u32> parse_doorbells(std::string_view list) {
    constexpr std::size_t max_length = 255, max_count = 8;
    // strtoul needs a terminating zero, which a string_view does not promise, hence the copy.
    const std::string text(list.substr(0, max_length));
    std::vector<u32> addresses;
    for (const char* rest = text.c_str(); addresses.size() < max_count;) {
        char* end;
        // Base 0 lets the prefix decide: "0x10" is 16, "10" is 10 and "010" is 8.
        const u32 address = static_cast<u32>(std::strtoul(rest, &end, 0));
        // Nothing was read, as at an empty entry: "0x1000,,0x2000" gives just the first address.
        if (end == rest) {
            break;
        }
        if (address != 0) {
            addresses.push_back(address);
        }
        if (*end != ',') {
            break;
        }
        rest = end + 1;
    }
    return addresses;
}

}  // namespace audio
