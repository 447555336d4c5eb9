// Every option of the PC side in one plain record, and the small functions that read it.
#pragma once

#include <mutex>

#include "guest/types.h"
#include "platform/input_event.h"

namespace app {

namespace key = platform::key;

enum DisplayMode : u32 { DisplayWindowed, DisplayBorderless, DisplayFullscreen };

enum AspectMode : u32 { Aspect4To3, Aspect16To9, AspectStretch };

enum ColorBlindMode : u32 { ColorBlindOff, ColorBlindProtanopia, ColorBlindDeuteranopia, ColorBlindTritanopia };

/// The inputs of the console's controller, as settings, bindings and scripts number them.
enum PadInput : u32 {
    PadA,
    PadB,
    PadX,
    PadY,
    PadBlack,
    PadWhite,
    PadLeftTrigger,
    PadRightTrigger,
    PadUp,
    PadDown,
    PadLeft,
    PadRight,
    PadStart,
    PadBack,
    PadLeftThumb,
    PadRightThumb,
    PadInputCount,
    PadNone = PadInputCount,
};

/// What a key or mouse button can do: press one of the pad's inputs (the first 16), or one of these.
enum KeyBinding : u32 {
    KeyMoveForward = PadInputCount,
    KeyMoveBack,
    KeyMoveLeft,
    KeyMoveRight,
    KeyCameraUp,
    KeyCameraDown,
    KeyCameraLeft,
    KeyCameraRight,
    KeySneak,
    KeyBindingCount,
};

enum MoveMode : u32 { MoveSneak, MoveWalk, MoveRun };

/// Frame limits that are no number of frames a second.
inline constexpr u32 fps_of_the_game = 0;
inline constexpr u32 fps_unlocked = 1000;

struct Settings {
    DisplayMode display_mode = DisplayWindowed;
    u32 width = 1920;  // of the window or the fullscreen mode; 0 takes the desktop's
    u32 height = 1080;
    AspectMode aspect = Aspect4To3;
    u32 internal_height = 0;       // lines that the picture is drawn with; 0 follows the window
    u32 render_percent = 100;      // of the window's height, when the picture follows it
    u32 render_max_height = 1080;  // to which it follows; 0 is no limit
    u32 brightness = 50;           // 0..100, 50 changes nothing
    u32 contrast = 50;
    bool fps_counter = false;
    u32 fov = 100;  // field of view in % of the game's, 80..130
    bool vsync = true;
    bool intro_skip = true;     // leaves out the logo movies at the start
    bool cutscene_skip = true;  // holding Start or Back runs through a cutscene
    bool cutscene_bars = true;
    bool debug_logs = false;
    u32 anisotropic_filtering = 0;  // 0..16
    u32 msaa = 0;                   // samples, 0..8
    bool smaa = false;
    bool controller = true;
    bool background_input = true;
    bool async_shaders = true;
    bool start_menu = false;
    u32 fps_limit = fps_of_the_game;  // 30, or 60 and more
    ColorBlindMode colorblind = ColorBlindOff;
    u32 colorblind_strength = 100;  // %
    bool bloom = false;
    u32 bloom_strength = 40;  // 0..100
    u32 sharpen = 0;          // 0..100
    bool bean_names = true;   // says the kind of a picked-up bean aloud
    u32 speakers = 2;         // 2 is stereo, 6 is 5.1
    bool keyboard_mouse = true;
    u32 mouse_sensitivity = 50;  // 1..100
    bool mouse_invert_y = false;
    u32 deadzone_left = 10;  // % of full tilt, 0..50
    u32 deadzone_right = 10;
    u32 sensitivity_left = 100;  // %, 25..200
    u32 sensitivity_right = 100;
    bool invert_camera_x = false;
    bool invert_camera_y = false;
    bool vibration = true;
    u32 vibration_strength = 100;  // %

    /// The host pad's input that each input of the game's controller reads; pad_a .. pad_rthumb in the file.
    u32 pad_map[PadInputCount] = {
        PadA,  PadB,    PadX,    PadY,     PadBlack, PadWhite, PadLeftTrigger, PadRightTrigger,
        PadUp, PadDown, PadLeft, PadRight, PadStart, PadBack,  PadLeftThumb,   PadRightThumb};
    MoveMode move_mode = MoveRun;  // pace of the movement keys
    u32 pace_sneak = 44;           // the stick's push in %, 5..100
    u32 pace_walk = 54;
    u32 pad_sneak = PadNone;  // the pad input that toggles sneaking

    /// The key of each KeyBinding, or key::None; key_a .. key_sneak in the file.
    u32 keys[KeyBindingCount] = {
        key::Space,    'E',       key::Mouse1, key::Mouse2,  // A, B, X, Y
        'R',           'Q',       key::Shift,  key::Ctrl,    // black, white, triggers
        '1',           '2',       '3',         '4',          // directional pad
        key::Escape,   key::Tab,  'C',         key::Mouse3,  // start, back, stick clicks
        'W',           'S',       'A',         'D',          // movement
        key::Up,       key::Down, key::Left,   key::Right,   // camera
        key::CapsLock,                                       // sneak
    };
};

/// The settings as they are now. Single fields may change at any time: read what belongs together once. Who changes any
/// holds ui_lock meanwhile, and calls save_settings afterwards.
Settings& settings();

/// Gives all bindings their first keys, under the same fingers on each keyboard: Z Q S D move the hero on a French one.
void set_default_keys(u8 (*key_in_place_of)(u8 code) = platform::key_in_place_of);

/// To be called when a key is pressed: nobody knows the keyboard's layout before. First keys that the player has left
/// as they are follow him from one layout to another.
void meet_keyboard();

/// Keeps the settings for the next start.
void save_settings();

/// Whether their file has taken them. Else they last until the program ends.
bool settings_are_kept();

/// Takes over what others have written into the settings file. Looks at the file twice a second at most.
void poll_settings();

/// The lock for changing settings, and for drawing the menus that show them.
std::recursive_mutex& ui_lock();

/// The aspect since the start of the program, which a change of the setting leaves as it is.
AspectMode boot_aspect();
void set_boot_aspect(AspectMode aspect);

/// Has the game window take on the display mode and size of the settings.
void apply_display();
/// Whether it was asked to since the last call.
bool take_display_request();

/// Reads the settings file, or writes one when there is none; environment variables win over it. Before this, and with
/// an empty path, settings last until the program ends.
void load_settings(const char* path = "vexa.toml");

/// Channels of the sound output: 6 for 5.1, else 2.
s32 speaker_count();

/// The field of view in percent of the game's, 80 to 130.
u32 fov_percent();

}  // namespace app
