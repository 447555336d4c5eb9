// The timed icon: what it shows, how its bar moves, and that it gives its pictures back.
#include "title/hud/timed_icon.h"

#include "support/drawing_test.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_loader.h"
#include "title/hud/caption_line.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Checks the timed icon through the pictures it draws, its bar level and the use counts of its
// resources. The fixture starts the resource cache, registers these two callbacks for tga files
// and then loads the icon, so its pictures are empty texture records. Tests steer the icon through
// its functions or by writing to its shared fields, and a drawing is reduced to the left edges of
// its pictures, in drawing order.
Ptr<void> load_picture(Ptr<char>) {
    return heap_new<TextureRecord>();
}
GUEST_FUNCTION(sub_001EC960, load_picture);

void release_picture(Ptr<char>, Ptr<void> picture) {
    heap_free(picture);
}
GUEST_FUNCTION(sub_001EC970, release_picture);

class TimedIconTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        start_resource_cache();
        resource_type_register(GuestText("tga"), load_picture, release_picture);
        timed_icon_load();
    }

    static void show(s16 icon) {
        timed_icon_show(icon);
        // Loading goes through a queue, so waiting here keeps the next draw from depending on when
        // the picture arrives.
        resource_queue_wait();
    }

    /// The left edges of the pictures that the timed icon draws.
    std::vector<f32> draw() {
        constexpr std::size_t vertices_of_a_picture = 6;
        renderer->vertices.clear();
        timed_icon_draw();
        std::vector<f32> edges;
        // The first of a picture's six vertices lies on its left edge, so 24 vertices give four
        // edges.
        for (std::size_t i = 0; i < renderer->vertices.size(); i += vertices_of_a_picture) {
            edges.push_back(renderer->vertices[i].position.x);
        }
        return edges;
    }
};

TEST_F(TimedIconTest, DrawsPanelsBarAndIcon) {
    EXPECT_EQ(draw(), std::vector<f32>());
    show(3);
    EXPECT_EQ(draw(), (std::vector<f32>{288, 266, 304, 522}));
    show(9);
    EXPECT_EQ(draw(), (std::vector<f32>{288, 266, 304, 487}));
    // These numbers have no picture of their own: the panels and the bar are still drawn, and the
    // fourth edge is absent.
    for (const s16 without_picture : {7, 13, -1}) {
        show(without_picture);
        EXPECT_EQ(draw(), (std::vector<f32>{288, 266, 304})) << without_picture;
    }
}

TEST_F(TimedIconTest, GivesWayToOthers) {
    show(0);
    const auto is_drawn = [this] { return !draw().empty(); };
    for (const auto& [state, is_seen] : {std::pair(GameState::playing, true), std::pair(GameState::paused, false),
                                         std::pair(GameState::collectibles, false)}) {
        *game_state = state;
        EXPECT_EQ(is_drawn(), is_seen) << state;
    }
    *game_state = GameState::playing;
    *next_camera_mode = CameraMode::timed_shot;
    EXPECT_FALSE(is_drawn());
    *next_camera_mode = CameraMode::follow;
    *caption_text = 'a';
    EXPECT_FALSE(is_drawn());
}

TEST_F(TimedIconTest, BarFollowsItsLevelUntilItIsEmpty) {
    show(0);
    timed_icon_spend(0.75f);
    timed_icon_update();
    // The target is now 0.25, but one update moves the shown level just 0.01, from 1 to 0.99. The
    // bar's left edge moves right by 2.56.
    EXPECT_EQ(draw()[2], 304 + 0.01f * 256);
    const auto frames_until = [](f64 level) {
        int frames = 0;
        for (; timed_icon_shown_level() != level && frames < 1000; ++frames) {
            timed_icon_update();
        }
        return frames;
    };
    // From 0.99 down to 0.25 is 0.74, or 74 steps of 0.01; the tolerance covers rounding.
    EXPECT_NEAR(frames_until(0.25), 74, 1);
    timed_icon_spend(0.25f);
    // Pinning keeps an empty icon up. Once it is unpinned, a single update takes it down.
    timed_icon->pinned = true;
    frames_until(0);
    EXPECT_FALSE(draw().empty());
    timed_icon->pinned = false;
    timed_icon_update();
    EXPECT_FALSE(timed_icon_is_up());
}

TEST_F(TimedIconTest, NeedsItsPicturesOnlyWhileItShows) {
    const Ptr<ResourceRecord> bar = timed_icon->bar, icon = timed_icon->icons[0];
    show(0);
    show(1);
    EXPECT_EQ(bar->idle_count, 0);
    // Showing icon 1 gave up the picture of icon 0, while the bar stays in use.
    EXPECT_EQ(icon->idle_count, 1);
    draw();
    EXPECT_EQ(bar->fetch_count, 0);
    timed_icon_hide();
    // The second call must not give the bar back again, or its idle count would pass 1.
    timed_icon_hide();
    EXPECT_EQ(bar->idle_count, 1);

    const s32 blocks = heap()->block_count;
    show(0);
    timed_icon->pinned = true;
    timed_icon_release();
    EXPECT_LT(heap()->block_count, blocks);
    EXPECT_FALSE(timed_icon->bar || timed_icon->icons[0]);
    EXPECT_FALSE(timed_icon_is_up()) << "in the next level";
}

TEST_F(TimedIconTest, LevelStaysBetweenEmptyAndFull) {
    timed_icon->target_level = 1;
    const struct {
        f32 step;
        // The steps add up from a full bar: 1 - 0.75 is 0.25, less 0.25 is 0, and a further 0.5
        // stays at 0. Negative steps refill, and -7 stops at 1.
        f64 level;
    } spent[] = {{0.75f, 0.25}, {0.25f, 0}, {0.5f, 0}, {-0.5f, 0.5}, {-7, 1}};
    for (const auto [step, level] : spent) {
        timed_icon_spend(step);
        EXPECT_EQ(timed_icon_target_level(), level) << "after a step of " << step;
    }
}

TEST_F(TimedIconTest, OnlyAnIconThatIsUpRestarts) {
    timed_icon_restart();
    EXPECT_EQ(timed_icon_target_level(), 0);
    timed_icon->visible = true;
    timed_icon_restart();
    EXPECT_EQ(timed_icon_target_level(), 1);
}

}  // namespace
