// Pictures: saves two of the scene, which tools/check-pictures looks at, and lets the player turn its ring.
#include "checks.h"
#include "display.h"
#include "files.h"
#include "graphics.h"
#include "music.h"
#include "pads.h"
#include "pause.h"
#include "scene.h"
#include "sound.h"
#include "title_functions.h"

// Creates the render device and the scene, saves stills of it, and then runs the frame loop until
// the player ends it, quits from the pause menu or leaves the ring alone too long. Each still is
// saved between scene_draw and scene_show, while the finished picture is in the back buffer. In
// the loop pause_update comes first, because its result decides whether the ring moves in that
// frame.
static void save_picture(const char* path);
static void show_display(void);

void check_pictures(void) {
    const EngineConfig settings = {
        .width = PICTURE_WIDTH, .height = PICTURE_HEIGHT, .colour_depth = 32, .multisample_count = 1, .presentation = 1};
    engine_config = settings;
    CHECK(render_device_create(&engine_config));
    check_graphics_chip();  // the library has the window
    scene_create();

    const f32 boat_in_front = 150;
    scene_draw(boat_in_front, 0);
    save_picture(OWN_DATA "stages.bmp");
    scene_show();
    scene_draw(boat_in_front, 1);
    save_picture(OWN_DATA "shader.bmp");
    scene_show();
    show_display();

    DbgPrint(
        "Turn the ring with the right stick, the mouse or the arrow keys. Start or Escape pauses, and Back or Tab "
        "ends the sample\n");
    pause_create();
    // All these are counted in frames: the screen changes to the negative at frame 300 and back at
    // frame 600.
    const u32 frames_a_second = 60, shortest = 3 * frames_a_second, change = 5 * frames_a_second;
    const u32 music_change = 2 * frames_a_second;
    const s32 speed = 40;                                      // degrees a second, unless the player turns
    const u64 patience = 300 * KeQueryPerformanceFrequency();  // with a player who is not there
    u64 last_touch = KeQueryPerformanceCounter();
    // The sum of degrees a second over the frames, so it is 60 times the angle: 60 frames at speed
    // 40 add 2400, which gives 40 degrees. As a whole number it gathers no rounding errors.
    s32 turn = 0;
    int has_music = 0;
    for (u32 frame = 0; frame < shortest || !player_ends(); ++frame) {
        if (pause_update()) {
            break;
        }
        const s32 player = turn_of_player();
        const u64 now = KeQueryPerformanceCounter();
        // Only turning counts as a touch. Pressing buttons, even in the menu, does not put off the
        // end.
        last_touch = player ? now : last_touch;
        if (now - last_touch > patience) {
            DbgPrint("Nobody plays\n");
            break;
        }
        if (!pause_is_open()) {
            turn += player ? -player : speed;
        }
        const f32 degrees = (f32)turn / frames_a_second;
        scene_draw(degrees, frame / change % 2);
        scene_show();
        if (has_music) {
            music_update(frame / music_change % 2, scene_boat_distance(degrees));
        } else if (melody_has_ended()) {
            // The music waits until check_sound is through with its melody, and gets its first
            // update a frame after it is made.
            music_create();
            has_music = 1;
        }
    }
    if (has_music) {
        music_destroy();
    }
    pause_destroy();
    scene_destroy();
}

// What shows during play, for a moment each: a subtitle, the same in the longest language, the counters, and a
// found item.
static void show_display(void) {
    const u32 frames = 45;
    display_create();
    for (u32 frame = 0; frame < 4 * frames; ++frame) {
        if (frame == 0 || frame == frames) {
            display_show_subtitle(frame ? GERMAN : ENGLISH);
        } else if (frame == 2 * frames) {
            display_show_counters();
        } else if (frame == 3 * frames) {
            display_show_notice();
        }
        scene_draw(150, 0);
        // The last frame of a stretch is saved, here frames 89, 134 and 179, so that what began 45
        // frames earlier has had time to appear.
        if (frame == 2 * frames - 1) {
            save_picture(OWN_DATA "subtitle.bmp");
        } else if (frame == 3 * frames - 1) {
            save_picture(OWN_DATA "counters.bmp");
        } else if (frame == 4 * frames - 1) {
            save_picture(OWN_DATA "notice.bmp");
        }
        scene_show();
    }
    display_destroy();
}

static void save_picture(const char* path) {
    Surface* const surface = d3d_get_back_buffer(0);
    LockedRectangle locked;
    d3d_surface_lock(surface, &locked, 0, LOCK_READ_ONLY);
    // save_pixels gets only an address, so the rows must follow each other without padding, at
    // four bytes a pixel.
    CHECK(locked.pitch == 4 * PICTURE_WIDTH);
    save_pixels(path, locked.texels);
    d3d_resource_release(surface);
}
