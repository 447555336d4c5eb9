// The sound chip's registers, its thread and its interrupts.
#include "audio/apu_core.h"

#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <memory>
#include <mutex>
#include <optional>
#include <thread>
#include <utility>

#include "audio/apu_dsp.h"
#include "audio/apu_output.h"
#include "audio/apu_voices.h"
#include "guest/devices.h"
#include "kernel/clock.h"
#include "kernel/interrupts.h"
#include "runtime/crash.h"
#include "runtime/log_limit.h"

namespace audio {

namespace {

// Runs the sound chip: answers the title's register accesses, makes frames on a thread of its own
// and interrupts the title. Accesses and thread share one Chip under its mutex. The thread sleeps
// while the chip is parked; a write that starts it, or mcpx_apu_wake, lets it go. From then on
// each turn makes a frame, plays a full round of monitor frames, and delivers the interrupt while
// its line is up. mcpx_apu_init_standalone creates the Chip, and mcpx_apu_shutdown joins the
// thread before freeing it.
struct Chip {
    MCPXAPUState state;
    guest::DeviceMutex mutex;  // of the state; free while the title's interrupt routine runs
    std::condition_variable_any wake;
    bool is_ending = false;
    std::thread thread;
};
std::unique_ptr<Chip> chip;

constexpr u32 registers_address = 0xFE80'0000;
constexpr u32 methods_offset = register_space;  // the window for methods lies behind the registers
constexpr u32 methods_size = 0x10000;
constexpr u32 window_size = 0x80000;  // what lies behind the methods is memory, of the chip's signal processors

bool is_running(const MCPXAPUState& apu) {
    return (apu.registers[SECTL] & SECTL_RUNS) != 0;
}

void set_interrupt_line(MCPXAPUState& apu) {
    u32& status = apu.registers[ISTS];
    // The front end's bit comes back for as long as FECTL has a mode other than 0, so the title
    // must change FECTL before clearing this bit can last.
    if (apu.registers[FECTL] & FECTL_MODE) {
        status |= ISTS_FRONT_END;
    }
    const u32 enabled = apu.registers[IEN];
    // ISTS_ANY is the main switch in IEN and the summary in ISTS. It is masked out of the sources,
    // or a raised line would hold itself up.
    apu.interrupt_line = (enabled & ISTS_ANY) && (enabled & status & ~ISTS_ANY);
    if (apu.interrupt_line) {
        status |= ISTS_ANY;
        // Counts each time the line is found up, not just each rise.
        ++apu.interrupts_raised;
    } else {
        status &= ~ISTS_ANY;
    }
    apu.has_interrupt_news = false;
}

// Both registers must agree, so the title may write them in either order. This clears only the
// flag; write_register then wakes the thread.
void start_if_wanted(MCPXAPUState& apu) {
    if (apu.is_parked && is_running(apu) && (apu.registers[FECTL] & FECTL_MODE) != FECTL_HALTED) {
        apu.is_parked = false;
        std::fprintf(stderr, "[APU] started by the title (SECTL=%08X FECTL=%08X)\n", apu.registers[SECTL],
                     apu.registers[FECTL]);
    }
}

void trace_access(const char* kind, u32 offset, u32 value) {
    static runtime::LogLimit limit(400);
    // The order matters: accesses that are not traced do not use up the limit.
    if (apu_is_traced() && limit.passes()) {
        std::fprintf(stderr, "  [APUMMIO] %s 0x%05X = %08X\n", kind, offset, value);
    }
}

u32 read_register(u32 offset, u32) {
    // The device stays connected after shutdown, when there is no chip to ask.
    if (!chip) {
        return 0;
    }
    const std::scoped_lock lock(chip->mutex);
    const u32 value = offset < methods_offset ? mcpx_apu_read(chip->state, offset)  //
                                              : mcpx_apu_vp_read(offset - methods_offset);
    trace_access("read ", offset, value);
    return value;
}

void write_register(u32 offset, u32 value, u32) {
    if (!chip) {
        return;
    }
    const std::scoped_lock lock(chip->mutex);
    trace_access("write", offset, value);
    if (offset < methods_offset) {
        mcpx_apu_write(chip->state, offset, value);
    } else {
        fe_method(chip->state, offset - methods_offset, value);
    }
    if (!chip->state.is_parked) {
        chip->wake.notify_one();
    }
}

/// Calls the title's routine while it has not dealt with what happened. Threads at a raised level hold it off, but
/// not for ever.
class Interrupts {
  public:
    void deliver(MCPXAPUState& apu, std::unique_lock<guest::DeviceMutex>& lock) {
        constexpr u32 longest_delay = 50;  // frames
        // Counts the frames in a row in which the line is up but blocked; a lowered line or level
        // sets it back to 0. Frames 1 to 50 return below, and frame 51 goes through as overdue.
        held_off_ = apu.interrupt_line && kernel::irql_blocks_interrupts() ? held_off_ + 1 : 0;
        if (!apu.interrupt_line || (held_off_ > 0 && held_off_ <= longest_delay)) {
            return;
        }
        const bool is_overdue = std::exchange(held_off_, 0) > 0;
        // The routine reaches the chip's registers, and those handlers take this same mutex. The
        // state may therefore have changed once the lock is back.
        lock.unlock();
        const auto result = kernel::interrupt_title(kernel::InterruptLine::sound, is_overdue);
        lock.lock();
        if (result == kernel::InterruptResult::unheard) {
            ++apu.interrupts_unheard;
        } else if (++apu.interrupts_delivered <= 3) {
            const u32 interrupt = kernel::connected_interrupt(static_cast<u32>(kernel::InterruptLine::sound));
            std::fprintf(stderr, "[APU] interrupt delivered to 0x%08X -> %s\n", *guest::host<u32>(interrupt),
                         result == kernel::InterruptResult::claimed ? "claimed" : "declined");
        }
    }

  private:
    u32 held_off_ = 0;  // frames
};

void trace_state(const MCPXAPUState& apu) {
    using namespace std::chrono_literals;
    static auto last = std::chrono::steady_clock::now();
    const auto now = std::chrono::steady_clock::now();
    if (!apu_is_traced() || now - last < 5s) {
        return;
    }
    last = now;
    std::fprintf(stderr, "[APU] methods %u, voice-on %u, voice-frames %u\n", apu.methods, apu.voices_started,
                 apu.voice_frames);
    mcpx_apu_vp_dump(apu);
    std::fprintf(stderr,
                 "[APU] frames %u (pipeline %u), notifies %u, irq raised %u delivered %u no-routine %u, ISTS %08X "
                 "IEN %08X\n",
                 apu.frame, apu.pipeline_frames, apu.notifications, apu.interrupts_raised, apu.interrupts_delivered,
                 apu.interrupts_unheard, apu.registers[ISTS], apu.registers[IEN]);
}

void run_chip() {
    runtime::watch_thread_for_crashes();
    MCPXAPUState& apu = chip->state;
    Interrupts interrupts;
    std::unique_lock lock(chip->mutex);
    // The condition is tested before sleeping too, so a start or an end that came earlier is not
    // missed.
    chip->wake.wait(lock, [&] { return !apu.is_parked || chip->is_ending; });
    if (chip->is_ending) {
        return;
    }
    ApuOutput output;
    while (!chip->is_ending) {
        if (apu.frame % monitor_frames == 0) {
            // Waiting for the output with the mutex held would keep the title from the registers
            // all that time.
            lock.unlock();
            output.wait();
            lock.lock();
        }
        mcpx_apu_frame(apu);
        // mcpx_apu_frame has moved the count on, so the same test that began a round now finds its
        // last monitor frame filled.
        if (apu.frame % monitor_frames == 0) {
            output.play(apu);
        }
        interrupts.deliver(apu, lock);
        trace_state(apu);
        // Lets the title reach the registers between the frames.
        lock.unlock();
        lock.lock();
    }
}

}  // namespace

void mcpx_apu_init_standalone() {
    static std::once_flag connected;
    // The chip can be made anew after a shutdown, but its addresses are connected only once.
    std::call_once(connected, [] {
        guest::connect_device({"APU", registers_address, methods_offset + methods_size, read_register, write_register});
    });
    // The Chip must be in place before its thread starts, as run_chip uses it at once. An earlier
    // one must have been shut down: destroying a thread that is not joined ends the program.
    chip = std::make_unique<Chip>();
    chip->thread = std::thread(run_chip);
    std::fprintf(stderr, "[APU] MCPX APU initialized (standalone)\n");
    std::fprintf(stderr, "[APU]   MMIO base: 0x%08X (%uKB)\n", registers_address, window_size / 1024);
    std::fprintf(stderr, "  APU: 0x%08X..0x%08X trapped for MMIO (GP/EP DSP memory left as RAM)\n", registers_address,
                 registers_address + methods_offset + methods_size - 1);
    std::fprintf(stderr, "[APU]   VP: %u max voices, %u samples/frame\n", voice_count, frame_samples);
}

void mcpx_apu_shutdown() {
    if (!chip) {
        return;
    }
    std::fputs("[APU] Shutting down MCPX APU...\n", stderr);
    {
        // The flag is set under the mutex, so the thread cannot miss it between its test and its
        // sleep. The lock ends before join, because the thread needs it to finish.
        const std::scoped_lock lock(chip->mutex);
        chip->is_ending = true;
    }
    chip->wake.notify_one();
    chip->thread.join();
    chip.reset();
    std::fputs("[APU] Shutdown complete\n", stderr);
}

// Starts the thread whatever SECTL and FECTL say; while SECTL does not run the chip, its frames
// are silent.
void mcpx_apu_wake() {
    if (chip) {
        const std::scoped_lock lock(chip->mutex);
        chip->state.is_parked = false;
        chip->wake.notify_one();
    }
}

u32 mcpx_apu_read(const MCPXAPUState& apu, u32 offset) {
    // The clock is cut to its low 32 bits, so it wraps round.
    return offset == SAMPLE_CLOCK ? static_cast<u32>(kernel::interrupt_time()) : apu.registers[offset];
}

void mcpx_apu_write(MCPXAPUState& apu, u32 offset, u32 value) {
    switch (offset) {
        case ISTS:
            // Bits written as 1 are cleared: 0x4 written to 0x6 leaves 0x2. The value itself must
            // not be stored, hence the return below.
            apu.registers[ISTS] &= ~value;
            set_interrupt_line(apu);
            return;
        case MEMORY_DATA:
            // Goes to the physical address that the title has put in MEMORY_ADDRESS before; the
            // register keeps the value as well.
            physical<u32>(apu.registers[MEMORY_ADDRESS]) = value;
            break;
        default:
            break;
    }
    apu.registers[offset] = value;
    if (offset == FECTL || offset == SECTL) {
        start_if_wanted(apu);
    }
}

void mcpx_apu_frame(MCPXAPUState& apu) {
    mcpx_apu_dsp_ack_poll();
    // The others sound on while the title deals with an idle voice.
    const u32 front_end = apu.registers[FECTL];
    // A mode other than 0 stops the pipeline, unless all bits of FECTL_IDLE_VOICE are set.
    const bool is_waiting = front_end & FECTL_MODE && (front_end & FECTL_IDLE_VOICE) != FECTL_IDLE_VOICE;
    if (is_running(apu) && !is_waiting) {
        ++apu.pipeline_frames;
        MixBins bins{};
        mcpx_apu_vp_frame(apu, bins);
        mcpx_apu_dsp_frame(apu, bins);
    } else {
        // Without this the slot would still hold the sound of the round before, and it would play
        // again.
        apu.monitor[apu.frame % monitor_frames] = {};
    }
    ++apu.frame;
    // The line is worked out after the whole frame, so several events in it make one interrupt, in
    // time for deliver.
    if (apu.has_interrupt_news) {
        set_interrupt_line(apu);
    }
}

}  // namespace audio
