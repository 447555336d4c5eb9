// Plays pads without a player, for unattended runs.
//
//   RECOMP_PAD_SCRIPT="1000:a+start:500,2000:P2-lup"  A and start from 1 s on for half a second, then the second pad's
//                                                     left stick up. "@FILE" reads the script from a file.
//   RECOMP_PAD_LIVE=FILE                              plays what is written to the file: a line "a+start:500" at once
//   RECOMP_PAD_PRESS=0x10,2000,250                    presses start for 250 ms every 2 s
//
// These stand for a player's hands: dead zones, the button map and all other settings of his pad hold for them, too.
#pragma once

#include <deque>
#include <iterator>
#include <string>
#include <vector>

#include "app/pad_state.h"

namespace app {

/// Presses at set times, in ms since the first reading of a pad.
class PadScript {
  public:
    struct Step {
        u32 start, duration;
        u32 pad;
        u8 digital;  // bits of PadState::buttons
        u8 analog;   // bits by the index in PadState::analog
        u8 sticks;   // bits as stick_names in pad_script.cpp
        bool is_shown;
    };

    static constexpr u32 step_limit = 256;

    /// Adds the steps of a text; what is wrong in it is logged.
    void parse(const char* text);

    /// Lets the steps of this time act on a pad.
    void apply(u32 pad, u32 time, PadState& state);

    static void press(const Step& step, PadState& state);

    bool has_steps_for(u32 pad) const;

    std::vector<Step> steps;
};

/// Plays presses from a file while others write to it. Each line and the pause behind it last for one reading of the
/// pad at least: however slow the game is, it misses none.
class PadLive {
  public:
    explicit PadLive(const char* path) : path_(path) {}

    /// Looks for new lines, and lets the one whose turn it is act on a pad.
    void apply(u32 pad, u32 time, PadState& state);

    /// Whether there has been a line for a pad.
    bool plays(u32 pad) const { return pad < std::size(hands_) && hands_[pad].plays; }

  private:
    struct Line {
        std::string text;
        PadScript::Step step;
    };
    struct Hand {
        std::deque<Line> lines;  // the first one is played, or waits for the end of the pause
        bool plays = false, is_pressing = false;
        u32 free_from = 0;  // when the press or the pause is over
    };

    void look(u32 time);
    void add_line();

    std::string path_;
    long position_ = 0;  // up to which the file has been read
    std::string line_;   // as far as it is there
    u32 next_look_ = 0;
    Hand hands_[4];
};

/// A button that is pressed again and again.
struct PadPulse {
    u8 buttons = 0;
    u32 period = 2000, hold = 250;  // ms

    static PadPulse parse(const char* text);
    bool is_down(u32 time) const { return time % period < hold; }
};

/// Adds to a pad what the environment variables above ask for. Returns whether they play this pad at all.
bool pad_script_apply(u32 pad, PadState& state);

/// Whether they do, without playing it.
bool pad_script_plays(u32 pad);

}  // namespace app
