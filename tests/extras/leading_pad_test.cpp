// What the program adds to the pad that plays, where nobody holds one.
#include "app/pad_mapping.h"
#include "hle/extras.h"
#include "support/input_test.h"
#include "support/title_test.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/system/game_state.h"

namespace key = platform::key;
using namespace title;

// Takes one frame of input through the same steps each time: the clock moves 100 ms, the game's
// state is noted, keys and mouse are mapped onto the pad, and the result goes through
// `change_leading_pad`. The state carried between these calls is what the test is about.
class LeadingPadTest : public TitleTest, protected InputDesk {
  protected:
    static app::PadStick read_left_stick(const app::PadStick& host_stick = {}) {
        now += std::chrono::milliseconds(100);
        app::PadState pad{.left = host_stick}, host_pad{};
        hle::note_game_state();
        app::map_pad(true, pad);
        constexpr f32 way = 0.65f * 32767;  // of the console's sticks: the calls make up for it
        // The mapped stick is divided by 0.65 of the full range, so 21298 becomes 1.0.
        pad.left = app::stick_at(static_cast<f32>(pad.left.x) / way, static_cast<f32>(pad.left.y) / way);
        hle::change_leading_pad(pad, host_pad);
        return pad.left;
    }
};

TEST_F(LeadingPadTest, TheMouseLooksRoundThroughTheHerosEyes) {
    *game_state = GameState::playing;
    *camera_mode = *next_camera_mode = CameraMode::follow;
    move_mouse(100, 0);
    EXPECT_EQ(read_left_stick(), app::PadStick{}) << "he does not look yet";

    *camera_mode = *next_camera_mode = CameraMode::look_around;
    // Movement from before must be dropped, not saved up, or the view would jump as soon as he
    // looks.
    EXPECT_EQ(read_left_stick(), app::PadStick{}) << "what the mouse did before is over";
    move_mouse(100, 0);
    const s16 aside = read_left_stick().x;
    EXPECT_GT(aside, 5000);
    EXPECT_EQ(read_left_stick().x, aside) << "the view stays";
    EXPECT_EQ(read_left_stick({0, 8000}).x, aside) << "also while a pad with a worn stick lies there";
    move_mouse(0, -1000);
    EXPECT_LT(read_left_stick().y, -30000) << "up, where the stick would be pulled";
    // The way up ends at the stick's limit. Had all 1000 been kept, going back by 100 would hardly
    // show.
    move_mouse(0, 100);
    const s16 up = read_left_stick().y;
    EXPECT_GT(up, -25000) << "it has not gone on beyond the end";
    move_mouse(3000, 0);
    // Up is negative, so this asks for at least nine tenths of the height: from -20000 it may fall
    // to no less than -18000.
    EXPECT_LT(read_left_stick().y, up * 0.9) << "he goes on looking up when the mouse goes too far aside";
    press('D');
    EXPECT_EQ(read_left_stick(), (app::PadStick{32767, 0})) << "keys look as before";
    release('D');
    now += std::chrono::milliseconds(100);

    *game_state = GameState::paused;
    EXPECT_EQ(read_left_stick(), app::PadStick{}) << "or the mouse would choose rows";
    *game_state = GameState::playing;
    move_mouse(100, 0);
    EXPECT_GT(read_left_stick().x, 5000);
    *next_camera_mode = CameraMode::follow;
    // The coming camera mode alone is enough to end the looking, although the current one has not
    // changed yet.
    EXPECT_EQ(read_left_stick(), app::PadStick{}) << "or he would turn round";
}
