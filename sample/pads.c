// The player turns the sample's ring, and ends the sample. `.ci/run` does it with a pad script and looks at what is
// printed here.
#include "pads.h"

#include "checks.h"
#include "title_functions.h"

static Handle pad;

static void open_pad(void) {
    pad = xinput_open(&gamepad_type, 0, 0, 0);
    CHECK(pad);
}

// Follows the pad of the first port while it comes and goes.
static void follow_pad(void) {
    u32 insertions, removals;
    xinput_get_device_changes(&gamepad_type, &insertions, &removals);
    if (removals & 1) {
        xinput_close(pad);
        pad = 0;
    }
    if (insertions & 1) {
        open_pad();
    }
}

static PadReport read_pad(void) {
    PadReport report;
    if (!pads_are_ready) {  // later the title itself follows them, and each change is told only once
        follow_pad();
    }
    return pad && xinput_get_state(pad, &report) == 0 ? report : (PadReport){0};
}

s32 turn_of_player(void) {
    return read_pad().right_x * 90 / 32767;
}

int player_ends(void) {
    return read_pad().buttons & BACK_BUTTON;
}

void check_pads(void) {
    CHECK(xinput_devices_init_entry(0, 0) == 0);
    if (xinput_get_devices(&gamepad_type) & 1) {  // mostly the console finds its pads a little later
        open_pad();
    }
    const s64 moment = -10 * 10000;  // 10 ms from now
    const s32 patience = 1000;
    for (s32 i = 0; i < patience && !pad; ++i) {
        follow_pad();
        KeDelayExecutionThread(0, 0, &moment);
    }
    CHECK(pad);  // the keyboard, if there is nothing else

    s32 left = 0, right = 0;
    for (s32 i = 0; i < 60; ++i) {
        const s32 turn = turn_of_player();
        left = turn < left ? turn : left;
        right = turn > right ? turn : right;
        KeDelayExecutionThread(0, 0, &moment);
    }
    DbgPrint("The player has turned with %d to %d degrees a second\n", left, right);
}
