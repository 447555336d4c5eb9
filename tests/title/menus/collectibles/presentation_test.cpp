// The books that the collectibles screen opens: their scene, steps and pages.
#include "title/menus/collectibles/presentation_player.h"

#include "support/drawing_test.h"
#include "support/posing_test.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/action_hud.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/collectibles/card_album.h"
#include "title/menus/collectibles/collectible_pictures.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/presentation_pages.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/menus/collectibles/spell_button_panel.h"
#include "title/models/model_system.h"
#include "title/models/multi_part_model.h"
#include "title/scene/camera_node.h"
#include "title/scene/light_node.h"
#include "title/scene/node_type.h"
#include "title/sound/speech.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/name_string_pool.h"
#include "title/system/player_progress.h"
#include "title/text/picture_table.h"

using namespace title;

namespace {

// Steps the books through their update functions with a made-up pad, and draws their pages into a
// list of vertices. The two picture functions serve "tga" resources with blank texture records, so
// pictures can be had by name without files. Tests of the steps open a scene, settle() it, press()
// a control and then read the shared step, page and state. Tests of the drawing mostly set that
// shared state themselves and compare the left edges of the quads in the order they were drawn.
Ptr<void> load_picture(Ptr<char>) {
    return heap_new<TextureRecord>();
}
GUEST_FUNCTION(sub_001EEA20, load_picture);

void release_picture(Ptr<char>, Ptr<void> picture) {
    heap_free(picture);
}
GUEST_FUNCTION(sub_001EEA30, release_picture);

/// The books have no files in most tests, which must not keep the player from leaving them.
class PresentationTest : public DrawingTestOn<PosingTest> {
  protected:
    void SetUp() override {
        DrawingTestOn::SetUp();
        resource_type_register(GuestText("tga"), load_picture, release_picture);
        // The node type module starts before the camera and light types are registered, and both
        // must be there before a scene is opened.
        node_type_start_module();
        camera_node_register_type();
        light_node_register();
        model_system_start(0);
        *active_pad = heap_new<InputDevice>();
        (*active_pad)->controls = heap_new<InputControl>(PadControl::count);
        *action_control = PadControl::a;
        *next_page_control = PadControl::right_trigger;
        *previous_page_control = PadControl::left_trigger;
        *collectibles_text_scale = 1;
    }

    // Each call acquires the picture anew, so two calls with one name count as two users of the
    // same record.
    static Ptr<ResourceRecord> make_picture(const char* name) { return resource_acquire(GuestText(name)); }

    /// Runs steps until the presentation waits for the player, or is over.
    template <class Step>
    static void settle(const Step& run_step) {
        for (int frame = 0; frame < 100; ++frame) {
            run_step();
        }
    }

    // The control is down for a single step. Settling afterwards lets a page finish turning, so
    // that the next press is not lost in the middle of it.
    template <class Step>
    static void press(Ptr<PadControl> control, const Step& run_step) {
        (*active_pad)->controls[*control].press = 1;
        run_step();
        (*active_pad)->controls[*control].press = 0;
        settle(run_step);
    }

    /// The left edges of the pictures on a page.
    template <class Page>
    std::vector<f32> draw(const Page& page) {
        // A picture is a quad of two triangles, and the first of its six vertices lies on the left
        // edge.
        constexpr std::size_t vertices_of_a_picture = 6;
        renderer->vertices.clear();
        page();
        std::vector<f32> edges;
        for (std::size_t i = 0; i < renderer->vertices.size(); i += vertices_of_a_picture) {
            edges.push_back(renderer->vertices[i].position.x);
        }
        return edges;
    }
};

TEST_F(PresentationTest, ABookOpensTurnsItsPagesAndCloses) {
    presentation_scene_open_marked();
    ASSERT_TRUE(*presentation_camera);
    settle(presentation_player_step_marked);
    ASSERT_EQ(*presentation_step, PresentationStep::waiting);
    EXPECT_EQ(*presentation_camera_distance, open_presentation_distance);
    EXPECT_EQ(scene_frame_world(first_presentation_model->frame).translation().z, 0) << "only the camera has moved";
    press(previous_page_control, presentation_player_step_marked);
    EXPECT_EQ(*selected_entry, 0) << "it is the first page";
    // Twelve presses reach the last page; the other eight show that the book stops there.
    for (int i = 0; i < 20; ++i) {
        press(next_page_control, presentation_player_step_marked);
    }
    EXPECT_EQ(*selected_entry, 12);
    // Leaving also takes time: press() settles until the camera is back at its closed distance.
    press(action_control, presentation_player_step_marked);
    EXPECT_EQ(*collectibles_state, CollectiblesState::inventory);
    EXPECT_EQ(*presentation_camera_distance, closed_presentation_distance);
}

TEST_F(PresentationTest, ABookWithADamagedAnimationCanBeLeft) {
    std::filesystem::create_directories(folder + "/book");
    // The skeleton is sound and has one part, so a model can be built. Only the animation's file
    // cannot be read.
    write_skeleton("book/book.skl", {{"cover", "", identity}});
    write("book/bookopen.anm", "nothing of an animation");
    presentation_scene_open_marked();
    // The animation has its parts before the queue is waited for. Without this check the test
    // could pass with no animation at all.
    ASSERT_TRUE(first_presentation_model->forward_animation->part_count);
    resource_queue_wait();
    settle(presentation_player_step_marked);
    // The book must reach this step although its opening cannot be played, or the player could
    // never press the button to leave.
    EXPECT_EQ(*presentation_step, PresentationStep::waiting);
    press(action_control, presentation_player_step_marked);
    EXPECT_EQ(*collectibles_state, CollectiblesState::inventory);
}

TEST_F(PresentationTest, AScriptTurnsToAPage) {
    presentation_scene_open_grid();
    *presentation_is_busy = true;
    settle(presentation_player_step_grid);
    // While the presentation is busy the action button does nothing, though it would close the
    // book otherwise.
    press(action_control, presentation_player_step_grid);
    ASSERT_EQ(*grid_step, GridStep::waiting) << "the player has no say";
    // Pages 6 and -1 do not exist, and asking for them leaves the page as it is. They are not
    // moved to the nearest page, as -1 would then show page 0.
    for (const auto& [page, shown] : {std::pair{1, 1}, {5, 5}, {6, 5}, {-1, 5}, {4, 4}}) {
        presentation_player_show_entry(page);
        settle(presentation_player_step_grid);
        EXPECT_EQ(*grid_page, shown) << page;
    }
}

TEST_F(PresentationTest, AScenesMemoryIsGivenBack) {
    // The pool belongs to the level. Whatever a scene does with names while it opens, the same
    // pool must be in place afterwards.
    const Ptr<NameStringPool> names_of_level = *level_names_pool = name_string_pool_create(2048);
    u32 blocks = 0;
    for (u32 kind = 0; kind < 9; ++kind) {  // two more than there are
        presentation_scene_open_kind(kind, false);
        EXPECT_EQ(*level_names_pool, names_of_level);
        // Kinds 7 and 8 make no model, and releasing after them must still work.
        EXPECT_EQ(bool{first_presentation_model->frame}, kind < 7);
        presentation_scene_release();
        // A second release finds nothing left to free and must not touch the heap again.
        presentation_scene_release();
        // The count to compare with is taken after the first scene is released, not before it
        // opens, so that blocks made once and kept do not look like a leak. For kind 0 the
        // comparison therefore always holds.
        blocks = kind ? blocks : heap()->block_count;
        EXPECT_EQ(heap()->block_count, blocks) << kind;
    }
}

TEST_F(PresentationTest, TheAlbumCanBeOpenedWhileItIsOpen) {
    // The test and card_picture hold one reference each. Opening the album gives up the second, so
    // the count falls from 2 to 1.
    const Ptr<ResourceRecord> picture = make_picture("card.tga");
    *card_picture = make_picture("card.tga");
    presentation_scene_open_cards(CollectiblesState::card_album);
    EXPECT_EQ(picture->reference_count, 1) << "the picture of its last card is given back";
}

TEST_F(PresentationTest, ItemPicturesStayForTheirLastUser) {
    // The row and the item detail both use this picture. It counts as idle again only when the
    // later of the two has ended, so ending the detail first leaves idle_count at 0.
    const Ptr<ResourceRecord> picture = item_pictures[0].picture = resource_acquire_idle(GuestText("item.tga"));
    *collectibles_state = CollectiblesState::held_items;
    presentation_scene_open_row();
    presentation_scene_open_item_detail();
    EXPECT_EQ(picture->idle_count, 0);
    collectible_picture_end_item_detail();
    EXPECT_EQ(picture->idle_count, 0);
    collectible_picture_end_row();
    EXPECT_EQ(picture->idle_count, 1);
    // Closing the row returns to the page it was opened from, even though the detail was opened in
    // between.
    EXPECT_EQ(*collectibles_state, CollectiblesState::held_items);
}

TEST_F(PresentationTest, ArrowsShowWhereThereAreMorePages) {
    *grid_step = GridStep::waiting;
    *grid_picture = make_picture("grid.tga");
    *arrow_swing = 4;
    // 332 is the page's picture. 544 and 476 belong to the way on, 350 and 386 to the way back.
    // The swing is set by hand because it moves an arrow.
    EXPECT_EQ(draw(presentation_page_draw_grid), (std::vector<f32>{332, 544, 476}));
    *grid_page = 2;
    // Without the extended pages, page 2 is the last, so only the way back is shown.
    EXPECT_EQ(draw(presentation_page_draw_grid), (std::vector<f32>{332, 350, 386}));
    player_progress->has_extended_pages = 1;
    EXPECT_EQ(draw(presentation_page_draw_grid), (std::vector<f32>{332, 350, 386, 544, 476}));
    *presentation_is_busy = true;
    // A script turns the pages while the presentation is busy, so the player is shown no arrows.
    EXPECT_EQ(draw(presentation_page_draw_grid), (std::vector<f32>{332}));
    *grid_step = GridStep::turning_on;
    EXPECT_EQ(draw(presentation_page_draw_grid), (std::vector<f32>{}));
}

TEST_F(PresentationTest, TheAlbumShowsCardsAndDuplicates) {
    *presentation_step = PresentationStep::waiting;
    *card_picture = make_picture("card.tga");
    *unknown_card_picture = make_picture("unknown.tga");
    *owned_card_thumbnail = make_picture("owned.tga");
    *missing_card_thumbnail = make_picture("missing.tga");
    player_progress->card_counts[1] = 2;
    // After one picture at 56 come ten thumbnails in two rows, 48 apart from 56 to 248. The 98
    // that follows the thumbnail at 104 marks card 1, which is there twice. 540 and 476 show the
    // way to the next page.
    EXPECT_EQ(draw(card_album_page_draw),
              (std::vector<f32>{56, 56, 104, 98, 152, 200, 248, 56, 104, 152, 200, 248, 540, 476}));
    *selected_entry = 10;
    *album_slot = 3;
    // Page 10 holds card 100 alone, so slot 3 lies past its end and the drawing has to cope with
    // that.
    EXPECT_EQ(draw(card_album_page_draw), (std::vector<f32>{56, 56, 354, 386})) << "the last page has one card";
    *album_mode = 1;
    *presentation_step = PresentationStep::asking_to_trade;
    // The question comes last, over everything else, and begins at the left edge of the screen.
    EXPECT_EQ(draw(card_album_page_draw), (std::vector<f32>{56, 56, 354, 386, 0}));
}

TEST_F(PresentationTest, TheAlbumCanBeReadWhileSomebodyWaitsToSpeakOn) {
    presentation_scene_open_cards(CollectiblesState::card_album);
    settle(card_album_update);
    *speech_state = SpeechState::speaking;
    press(next_page_control, card_album_update);
    EXPECT_EQ(*selected_entry, 0) << "a line in the album is heard to its end";
    *speech_state = SpeechState::paused;
    // Paused speech is not a line of the album, so it does not hold up the pages.
    press(next_page_control, card_album_update);
    EXPECT_EQ(*selected_entry, 1);
    EXPECT_FALSE(presentation_scene_end_cards()) << "it goes on when the album is closed";
}

TEST_F(PresentationTest, SpellsStandOnTheirButtons) {
    constexpr u8 spell = 1;
    constexpr f32 inset = 4;
    // The places form a diamond, each 32 away from the middle at 550, 62.
    const struct {
        Ptr<PadControl> control;
        Vec2 place;
    } buttons[] = {{first_spell_control, {518, 62}},
                   {second_spell_control, {550, 30}},
                   {third_spell_control, {582, 62}},
                   {fourth_action_control, {550, 94}}};
    *pressed_button_texture = action_textures[spell] = heap_new<TextureRecord>();
    // Controls with different numbers make sure that holding one button draws one picture.
    for (u32 i = 0; i < std::size(buttons); ++i) {
        *buttons[i].control = static_cast<PadControl>(i);
    }
    // Reads the first vertex, so the list must not be empty. The size is asserted before each call
    // for that reason.
    const auto first_corner = [&] {
        const Vec3& corner = renderer->vertices[0].position;
        return std::pair(corner.x, corner.y);
    };
    // The panel goes by the value of a control, which lasts while it is held, and not by the
    // press.
    for (const auto& [control, place] : buttons) {
        (*active_pad)->controls[*control].value = 1;
        ASSERT_EQ(draw(spell_button_panel_draw).size(), 1u) << "only what is pressed has a picture";
        EXPECT_EQ(first_corner(), std::pair(place.x, place.y));
        (*active_pad)->controls[*control].value = 0;
    }
    // No button is held any more, so the one picture is the spell's, 4 inside the corner of its
    // button: 522, 66 for the first. The loop also indexes buttons, so spell_buttons must not be
    // longer than that table. Emptying the slot afterwards keeps the next spell alone.
    for (u32 i = 0; i < std::size(player_progress->spell_buttons); ++i) {
        player_progress->spell_buttons[i] = spell;
        ASSERT_EQ(draw(spell_button_panel_draw).size(), 1u);
        EXPECT_EQ(first_corner(), std::pair(buttons[i].place.x + inset, buttons[i].place.y + inset));
        player_progress->spell_buttons[i] = 0;
    }
}

}  // namespace
