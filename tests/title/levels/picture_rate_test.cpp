// What moves, waits or fades from picture to picture does so as fast for every player, however many pictures he gets.
#include "support/effect_test.h"
#include "support/picture_time.h"
#include "title/effects/placed_sparkles.h"
#include "title/effects/ribbons/hoop_ribbons.h"
#include "title/effects/screen/screen_tint.h"
#include "title/effects/wind.h"
#include "title/hud/action_hud.h"
#include "title/hud/context_action.h"
#include "title/hud/hud_count.h"
#include "title/hud/inventory_counters.h"
#include "title/hud/inventory_hud.h"
#include "title/menus/frontend_rows.h"
#include "title/sound/sound_stream.h"
#include "title/sound/speech.h"
#include "title/system/player_progress.h"
#include "title/system/text_compare.h"

using namespace title;

namespace {

// Measures effects and displays at different picture rates and compares what comes out. Each
// helper prepares one of them, lets play show pictures for a fixed time, and returns a single
// number, such as an average, a fade or an amount of light. The tests take 60 pictures a second as
// the reference and hold 30 or 240 against it. All pictures go through pass_picture, which is how
// the code under test learns how long they last. Helpers set their own starting values, as state
// outside them is shared between runs.
class PictureRateTest : public CommandedEffectTest {
  public:
    /// Shows pictures for so many seconds, and calls `show` for each.
    template <class Show>
    static void play(f64 seconds, int pictures_in_second, const Show& show) {
        *frame_clock_seconds = 0;
        // Rounded, so that a product just below a whole number does not lose a picture: 0.2
        // seconds are 6 pictures at 30 and 48 at 240.
        for (int i = 0; i < std::lround(seconds * pictures_in_second); ++i) {
            pass_picture(1.0 / pictures_in_second);
            show();
        }
    }

    f64 turn_sparkles(int rate) const {
        // Enough sparkles for chance to average out. A single one would tell little about the
        // rate.
        std::vector<PlacedSparkle> sparkles(500);
        play(0.5, rate, [&] { sparkles_flicker(sparkles); });
        f64 turns = 0;
        for (const PlacedSparkle& sparkle : sparkles) {
            turns += sparkle.turn;
        }
        return turns / static_cast<f64>(sparkles.size());
    }

    /// How far the wind's strength gets in a second, on average.
    f64 change_wind(int rate) const {
        constexpr int tries = 1000;
        f64 squares = 0;
        for (int i = 0; i < tries; ++i) {
            wind_init();
            const f32 before = *wind_strength;
            play(1, rate, wind_update);
            // Squares, because the wind may rise or fall and plain differences would cancel out.
            // When chance picks each step, the spread grows with the root of their number, so four
            // times the pictures need steps half as big.
            squares += std::pow(*wind_strength - before, 2) / tries;
        }
        return std::sqrt(squares);
    }

    f64 count_up(int rate) const {
        shown_counters[0] = 0;
        // The display starts at 0 and runs after this value. What is returned is how far it has
        // come in a second.
        player_progress->counters[0] = 1000;
        play(1, rate, [] { inventory_hud_draw_strip(); });
        return shown_counters[0];
    }

    f64 hide_display(int rate) const {
        f32 time = 10;
        play(0.5, rate, [&] { hud_count_pass_time(time); });
        return time;
    }

    /// The game's own code adds the same step in each picture.
    f64 fade_action_in(int rate) const {
        put_code(0x150110, {0xD9, 0x05, 0x7C, 0x7A, 0x35, 0x00, 0xD8, 0x05, 0x98, 0xE5, 0x20, 0x00, 0xD9, 0x1D, 0x7C,
                            0x7A, 0x35, 0x00, 0xC3});
        // First no action for a while, then one to talk, so that the fade measured starts from the
        // same state at each rate.
        for (const ContextAction action : {ContextAction::none, ContextAction::talk}) {
            context_action_offer(action);
            play(0.2, rate, action_hud_draw);
        }
        return *context_action_fade;
    }

    f64 fade_speech(int rate) const {
        *speech_stream = heap_new<SoundStream>();
        (*speech_stream)->state = SoundStream::playing;
        *speech_state = SpeechState::speaking;
        // Starts the fade only. The updates below carry it on, and the volume they reach is the
        // result.
        speech_fade_out();
        play(0.1, rate, speech_update);
        *speech_stream = nullptr;
        return *speech_volume;
    }

    f64 darken_row(int rate) const {
        Vec4 colour{1, 1, 1, 1};
        // The steps are asked for anew in each picture, as they carry its length. Fetched once
        // outside, they would not follow the clock.
        play(0.5, rate, [&] { row_colour_approach(colour, {}, effect_frame_steps()); });
        return colour.x;
    }

    /// How old the after-image of the screen is on average, in seconds.
    f64 keep_after_image(int rate) const {
        screen_tint_reset();
        screen_tint_grab_acquire();
        screen_tint_start(0.8f);
        play(1, rate, [&] {
            // Emptied before each drawing, so that the first vertex read at the end belongs to the
            // last picture.
            renderer->vertices.clear();
            screen_tint_draw();
        });
        // The top byte of the colour is its alpha, here the share of the old picture that is kept.
        const f64 share = (renderer->vertices.at(0).colour >> 24) / 255.0;
        screen_tint_grab_release();
        // If a share s is kept each time, a picture is s / (1 - s) pictures old on average. At 60
        // a second, 0.8 gives 4 pictures, or 0.067 seconds. At 240 the same age takes 16 pictures,
        // so the share has to be 16 / 17, about 0.94.
        return share / (1 - share) / rate;
    }

    /// How many of an effect's sprites and triangles show in a second's pictures, by their areas.
    f64 shine(const char* effect_class, int rate, f64 seconds_at_30 = 0) {
        const Ptr<EffectObject> effect = effect_name_list_find(GuestText(effect_class))->create(empty_text);
        effect_object_command(effect, EffectCommand::start, 1);
        f64 light = 0;
        const auto show = [&] {
            effect->update(effect);
            draw(effect, {0, 0, 300});
            // Adds up areas from the first three corners of each group. The cross product's length
            // is the full area of a four-cornered sprite but twice that of a triangle, which does
            // no harm, as results are compared only within one effect. Dividing by the rate makes
            // the sum an average per picture.
            const auto add = [&](const auto& corners, std::size_t count) {
                for (std::size_t i = 0; i < corners.size(); i += count) {
                    const Vec3& corner = corners[i].position;
                    light += length(cross(corners[i + 1].position - corner, corners[i + 2].position - corner)) / rate;
                }
            };
            add(renderer->vertices, 3);
            // The sprites are taken out of the renderer, so that none is counted again in the next
            // picture.
            add(std::exchange(renderer->sprites, {}), 4);
            renderer->draws.clear();
            sprite_batch_swap();
        };
        play(seconds_at_30, 30, show);
        // The light of the slow pictures is dropped. They are there just to bring the effect into
        // the state they leave behind.
        light = 0;
        play(1, rate, show);
        scene_frame_destroy(effect);
        return light;
    }

    /// When the trail of a flying effect begins.
    f64 begin_trail(int rate) const {
        const auto ribbons = create<HoopRibbons>("hoop ribbons");
        hoop_ribbons_set_trail(ribbons, 1);
        effect_object_command(ribbons, EffectCommand::start, 1);
        f64 seconds = 0;
        Mat4 place = identity;
        play(1, rate, [&] {
            // The same speed at each rate: 33.3 units in a picture at 30, about 4.2 at 240.
            place.translation().x += 1000.0f / static_cast<f32>(rate);
            node_types[ribbons->type].draw.as<EffectDraw>()(ribbons, place, true);
            // The newest point is negative until the trail has one, so this sums up the time of
            // the pictures before it.
            seconds += ribbons->newest_point < 0 ? 1.0 / rate : 0;
        });
        scene_frame_destroy(ribbons);
        return seconds;
    }
};

TEST_F(PictureRateTest, TheSameTimeBringsTheSame) {
    const struct {
        const char* what;
        f64 (PictureRateTest::*result)(int pictures_in_second) const;
        // Wider where chance or whole steps come in. A trail can begin only with a picture, and
        // one at 30 lasts 0.033 seconds, hence its 0.04.
        f64 tolerance;
    } cases[] = {
        {"sparkles turn", &PictureRateTest::turn_sparkles, 0.5},
        {"wind changes", &PictureRateTest::change_wind, 0.015},
        {"counters count", &PictureRateTest::count_up, 1},
        {"displays hide", &PictureRateTest::hide_display, 0.01},
        {"actions fade in", &PictureRateTest::fade_action_in, 0.001},
        {"speech fades", &PictureRateTest::fade_speech, 0.001},
        {"rows darken", &PictureRateTest::darken_row, 0.001},
        {"trails begin", &PictureRateTest::begin_trail, 0.04},
        {"after-images stay", &PictureRateTest::keep_after_image, 0.0002},
    };
    for (const auto& [what, result, tolerance] : cases) {
        // Measured anew for each case. Both other rates are held against this one value, not
        // against each other.
        const f64 on_console = (this->*result)(60);
        for (const int rate : {30, 240}) {
            EXPECT_NEAR((this->*result)(rate), on_console, tolerance) << what << " at " << rate;
        }
    }
}

TEST_F(PictureRateTest, TheGamesOwnCountersCountNoFasterOnFastScreens) {
    put_code(0x29740, {0xFF, 0x05, 0x70, 0xE1, 0x32, 0x00, 0xC3});  // counts by one in each picture
    shown_counters[0] = 0;
    play(1, 240, [] { inventory_hud_draw_strip(); });
    // 240 pictures are shown, but the counter may gain only about 60, so the code that counts has
    // to be left out in three pictures of four.
    EXPECT_NEAR(shown_counters[0], 60, 1);
}

TEST_F(PictureRateTest, EffectsShineAsBrightly) {
    sprite_batch_acquire();
    *view_transform = identity;
    for (const char* effect_class : {"fire spell ball", "fire spell charge", "sparkle ball", "white rings"}) {
        const f64 on_console = shine(effect_class, 60);
        EXPECT_NEAR(shine(effect_class, 240) / on_console, 1, 0.1) << effect_class;
        // After a second at 30, whatever the effect built up in long pictures must not make the
        // fast ones brighter or darker.
        EXPECT_NEAR(shine(effect_class, 240, 1) / on_console, 1, 0.1) << effect_class << " after slow pictures";
    }
    sprite_batch_release();
}

}  // namespace
