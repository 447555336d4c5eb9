// Keys and mouse buttons keep their codes, whatever the keyboard's layout.
#include "platform/input_event.h"

#include <gtest/gtest.h>

#include <SDL.h>

#include "platform/sdl.h"

using platform::InputEvent;
namespace key = platform::key;

// Feeds handmade SDL events to platform::read_input_event and compares the codes, types and
// distances that come out. code_of makes a key event of a place on the keyboard and the sign
// printed there, and gives key::None if the event is refused. The reader keeps what it learnt at a
// press for the release, so the order of such calls matters. Only the test of the signs starts
// SDL's video.
static u8 code_of(SDL_Scancode place, SDL_Keycode printed, SDL_EventType type = SDL_KEYDOWN, u8 repeat = 0) {
    SDL_Event event{};
    event.type = type;
    event.key.repeat = repeat;
    event.key.keysym.scancode = place;
    event.key.keysym.sym = printed;
    InputEvent input;
    return platform::read_input_event(event, input) ? input.key : u8{key::None};
}

TEST(InputEventTest, KeysHaveTheCodesOfTheSettingsFile) {
    // Letters go by the printed sign, so the French A in the place of Q is 'A'. The row of digits
    // goes by the place: '&' is still '1'. A sign that is no Latin letter, such as the Russian
    // one, also falls back to the place.
    const struct {
        SDL_Scancode place;
        SDL_Keycode printed;
        u8 code;
    } cases[] = {
        {SDL_SCANCODE_Q, SDLK_q, 'Q'},          {SDL_SCANCODE_Q, SDLK_a, 'A'},  // French
        {SDL_SCANCODE_SEMICOLON, SDLK_m, 'M'},                                  // French
        {SDL_SCANCODE_1, SDLK_AMPERSAND, '1'},                                  // French
        {SDL_SCANCODE_W, 0x446, 'W'},                                           // Russian
        {SDL_SCANCODE_0, SDLK_0, '0'},          {SDL_SCANCODE_KP_0, SDLK_KP_0, 96},
        {SDL_SCANCODE_KP_9, SDLK_KP_9, 105},    {SDL_SCANCODE_F12, SDLK_F12, 123},
        {SDL_SCANCODE_F13, SDLK_F13, 124},      {SDL_SCANCODE_RSHIFT, SDLK_RSHIFT, 16},
        {SDL_SCANCODE_RETURN, SDLK_RETURN, 13}, {SDL_SCANCODE_APOSTROPHE, SDLK_QUOTE, 222},
        {SDL_SCANCODE_MUTE, SDLK_MUTE, 0},
    };
    for (const auto& [place, printed, code] : cases) {
        EXPECT_EQ(code_of(place, printed), code) << SDL_GetScancodeName(place);
    }
    code_of(SDL_SCANCODE_W, SDLK_w);
    // A repeat with another sign is no new press, so it must not replace the code that the release
    // will get.
    code_of(SDL_SCANCODE_W, SDLK_z, SDL_KEYDOWN, 1);
    EXPECT_EQ(code_of(SDL_SCANCODE_W, SDLK_z, SDL_KEYUP), 'W') << "the layout has changed under the finger";
}

TEST(InputEventTest, TellsTheSignsOnKeys) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");  // has an English keyboard
    ASSERT_TRUE(platform::sdl_start(SDL_INIT_VIDEO));
    EXPECT_EQ(platform::sign_on_key(key::Slash), "/");
    EXPECT_EQ(platform::sign_on_key(key::Space), "");
    EXPECT_EQ(platform::sign_on_key('E'), "");
    platform::sdl_stop(SDL_INIT_VIDEO);
    // The hint would outlast this test and give later ones the dummy driver.
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
}

TEST(InputEventTest, ReadsTheMouseAndTheFocus) {
    SDL_Event event{};
    InputEvent input;
    event.type = SDL_MOUSEBUTTONUP;
    event.button.button = SDL_BUTTON_RIGHT;
    ASSERT_TRUE(platform::read_input_event(event, input));
    EXPECT_EQ(input.type, InputEvent::Type::key_up);
    EXPECT_EQ(input.key, key::Mouse2);

    event = {};
    event.type = SDL_MOUSEWHEEL;
    event.wheel.preciseY = -0.5f;
    ASSERT_TRUE(platform::read_input_event(event, input));
    // A whole notch counts 120, so half a notch towards the user is -0.5 * 120 = -60.
    EXPECT_EQ(input.y, -60);

    event = {};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    ASSERT_TRUE(platform::read_input_event(event, input));
    EXPECT_EQ(input.type, InputEvent::Type::focus_lost);
    event.window.event = SDL_WINDOWEVENT_MOVED;
    EXPECT_FALSE(platform::read_input_event(event, input));

    event = {};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = SDLK_w;
    event.key.repeat = 1;
    // Nothing was pressed before, and a repeat alone tells of no press.
    EXPECT_FALSE(platform::read_input_event(event, input));
}
