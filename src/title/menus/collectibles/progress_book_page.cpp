// On the left the challenge with its picture, on the right how well the player did.
#include "title/menus/collectibles/progress_book_page.h"

#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/menus/collectibles/collectibles_screen_resources.h"
#include "title/menus/collectibles/flat_page.h"
#include "title/menus/collectibles/presentation_book.h"
#include "title/menus/collectibles/presentation_pages.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/progress/collectible_text_keys.h"
#include "title/progress/progress_block.h"
#include "title/system/case_table.h"
#include "title/system/player_progress.h"
#include "title/text/button_icon_text.h"
#include "title/text/game_text.h"
#include "title/text/picture_table.h"
#include "title/text/text_state.h"

namespace title {

namespace {

constexpr Number smaller{0x201130, 0.9};
// Both pages are 260 wide, so the left spans 44 to 304 and the right 336 to 596. The middle is
// half that width and counts from the page's own left edge, which is why one value serves both
// pages.
constexpr f32 left_page = 44, right_page = 336, page_width = 260, middle = 130;

// Both members are keys that still have to go through game_text_find, not the words that appear on
// screen.
struct Verdict {
    Ptr<char> rank, text;
};

/// The best one first.
constexpr Verdict verdicts[] = {
    {Text{0x2006C4, "rank 1"}, Text{0x20065C, "about rank 1"}},
    {Text{0x2006B8, "rank 2"}, Text{0x200648, "about rank 2"}},
    {Text{0x2006AC, "rank 3"}, Text{0x200638, "about rank 3"}},
    {Text{0x2006A0, "rank 4"}, Text{0x200628, "about rank 4"}},
    {Text{0x200694, "rank 5"}, Text{0x200618, "about rank 5"}},
    {Text{0x200688, "rank 6"}, Text{0x200608, "about rank 6"}},
    {Text{0x20067C, "rank 7"}, Text{0x2005F8, "about rank 7"}},
    {Text{0x200670, "rank 8"}, Text{0x2005E8, "about rank 8"}},
};

/// Texts hang from their place, but for those of the challenge, which are centred on it.
enum Hold : u32 { hangs, is_centred };

// Sets the text state for whatever is drawn next. The horizontal layout is centred for every
// caller; hold changes only how the text sits on its y.
void set_page(f32 page, Hold hold = hangs, f64 scale = 1) {
    PageText{.scale = scale, .left = page, .width = page_width}.set();
    text_set_wrapped_layout(is_centred, hold);
}

// Sets the whole page state anew on each call, so a scale or hold from an earlier text does not
// carry over, but this call's own state remains for direct draws that follow.
void write(Ptr<char> text, f32 page, f32 y, Hold hold = hangs, f64 scale = 1) {
    set_page(page, hold, scale);
    page_notice_draw(text, middle, y);
}

void write_heading() {
    write(game_text_find(Text{0x201884, "rating"}), right_page, 44);
}

// The scale applies to the rank alone; the line below it stays at normal size.
void write_verdict(const Verdict& verdict, f64 rank_scale) {
    write(game_text_find(verdict.rank), right_page, 100, hangs, rank_scale);
    write(game_text_find(verdict.text), right_page, 180);
}

void draw_item(u32 item) {
    // The picture is held only for the scope of this if, so it has to be drawn inside it. An item
    // without a picture leaves the place empty.
    if (const ResourceUse<TextureRecord> picture(picture_table_find(item)); picture) {
        screen_picture_draw(picture, 116, 166, 244, 294);
    }
}

// ---- Challenges with up to ten points ----

struct Challenge {
    // Compared with the image's table entry for the page, so it must match that table exactly.
    u32 place;
    u32 record;  // in best_counts
    u32 item;
    Ptr<char> name, text;
};

/// Five boxes, of which those up to the points are filled.
void draw_boxes(s32 points, f32 top) {
    constexpr s32 count = 5;
    constexpr f32 height = 48;
    // Every frame is drawn, whatever the points. With 3 points, boxes 0, 1 and 2 are filled; zero
    // or negative points fill none, and more than five fill all five.
    for (s32 i = 0; i < count; ++i) {
        constexpr Number rating_box_left{0x20187C, 323};   // left edge of the first of five boxes
        constexpr Number rating_box_right{0x201880, 353};  // right edge of the first of five boxes
        const f64 left = i * slot_distance + rating_box_left, right = i * slot_distance + rating_box_right;
        page_box_draw(slot_pictures[SlotPicture::slot_frame].material, left, top, right, top + height);
        // Without the challenge texture the frames still appear, just unfilled.
        if (const Ptr<TextureRecord> filled = icon_pictures[IconPicture::challenge].texture; filled && points > i) {
            screen_picture_draw(filled, static_cast<f32>(left), top, static_cast<f32>(right), top + height);
        }
    }
}

void draw_challenge(const Challenge& challenge) {
    const s32 points = player_progress->best_counts[challenge.record];
    if (progress_book_page_count() > 0) {  // else the book is empty but for this page
        draw_item(challenge.item);
        write(game_text_find(challenge.name), left_page, 136, is_centred);
        write(game_text_find(challenge.text), left_page, 326, is_centred, smaller);
    }
    write_heading();
    progress_book_draw_rating(challenge.record);
    // Two rows of five show up to ten points. With 7 points the upper row is full and the lower
    // gets 2; with 4 the lower gets -1 and stays empty.
    draw_boxes(points, 286);
    draw_boxes(points - 5, 340);
}

// ---- The flight ----

/// The place of the verdict on a score.
std::size_t rank_of(s32 score) {
    // Must stay in descending order, because the first score reached decides, and its index is
    // also the index in verdicts. A score of 30 misses 39 and 33 but reaches 27, giving index 2,
    // the third verdict. Below 8 nothing is found and the end position, 7, selects the last
    // verdict.
    constexpr s32 least_scores[] = {39, 33, 27, 22, 19, 16, 8};  // for all verdicts but the worst
    const auto reaches = [&](s32 least) { return score >= least; };
    return static_cast<std::size_t>(std::ranges::find_if(least_scores, reaches) - least_scores);
}

void draw_flight() {
    constexpr Number rank_scale{0x1FAC3C, 1.5};
    constexpr Text best_score_key{0x2017EC, "best_score"};  // stands before the best score
    const s32 score = player_progress->best_flight_score;
    const std::size_t rank = rank_of(score);

    draw_item(Item::flight);
    // The title is drawn directly rather than through write, so the page has to be set first.
    set_page(left_page, is_centred);
    // The title is joined from two separately looked-up texts, so their order is fixed by the
    // format.
    const std::string title = format_message(
        Text{0x201810, "%s %s"}, {game_text_find(Text{0x201818, "the"}), game_text_find(Text{0x201824, "flight"})});
    page_notice_draw(GuestText(title), middle, 136);
    write(game_text_find(Text{0x2017F8, "flight challenge"}), left_page, 326, is_centred, smaller);
    write_heading();

    // The best rank keeps normal size; all the others are enlarged to 1.5.
    write_verdict(verdicts[rank], rank == 0 ? 1 : f64{rank_scale});

    // page_numbered_text_draw is given no page, so the score relies on the state set here.
    set_page(right_page);
    page_numbered_text_draw(best_score_key, score, middle, 342);
    if (const Ptr<TextureRecord> emblem = icon_pictures[IconPicture::best_score].texture) {
        // Centred on the right page: 434 to 498 has its middle at 466, which is 336 + 130.
        screen_picture_draw(emblem, 434, 260, 498, 324);
    }
}

/// Which page has which record, the image tells.
void draw_record(s32 page) {
    constexpr Array<const u32, 5> progress_page_entries{0x45190};
    // Marks the flight's entry in the table below, whose item and texts are unused because
    // draw_flight supplies its own. Real challenges therefore need a record other than 0.
    constexpr u32 flight = 0;
    constexpr Challenge challenges[] = {
        {0x439DB, 1, Spell::light, item_2_name_key, Text{0x201890, "light challenge"}},
        {0x43D02, 3, Spell::bounce, item_8_name_key, Text{0x201860, "bounce challenge"}},
        {0x44022, 4, Spell::cutting, item_5_name_key, Text{0x201844, "cutting challenge"}},
        {0x44342, 5, Spell::fire, item_10_name_key, Text{0x201830, "fire challenge"}},
        {0x44662, flight, 0, nullptr, nullptr},
    };
    // A page whose table entry matches no case gets no record; the caller still draws heading,
    // page number and arrows.
    if (const Challenge* const found = find_case(challenges, progress_page_entries, static_cast<u32>(page))) {
        if (found->record == flight) {
            draw_flight();
        } else {
            draw_challenge(*found);
        }
    }
}

}  // namespace

GUEST_FUNCTION(sub_00043830, progress_book_draw);
void progress_book_draw() {
    page_draw_scene();
    // Texts appear only while the book lies open and still; during opening, turning and closing
    // just the scene is drawn.
    if (*presentation_step != PresentationStep::waiting) {
        return;
    }
    const s32 page = *selected_entry;
    write(game_text_find(Text{0x20142C, "records"}), left_page, 76);
    draw_record(page);

    PageText{.scale = smaller, .colour = gold}.set();
    // Pages count from 0 but are shown from 1. The x of 174 is the middle of the left page, 44 +
    // 130.
    page_numbered_text_draw(page_key, page + 1, 174, 424);
    // An arrow appears only where a page follows that way: of three pages, page 0 has just the
    // next arrow and page 2 just the previous one.
    page_draw_arrows(page > 0, page < progress_book_page_count() - 1);
    // Lifts the page's text bounds before the caption, which is placed on the screen as a whole.
    text_use_whole_screen();
    presentation_page_draw_caption(320, 40);
}

GUEST_FUNCTION(sub_0003C920, progress_book_draw_rating);
void progress_book_draw_rating(u32 record) {
    // One entry for each rating from 0 to 10. Several ratings can share a place and so a verdict.
    constexpr Array<const u32, 11> rating_entries{0x3CDDC};  // by rating
    constexpr struct {
        u32 place;
        Verdict verdict;
    } cases[] = {
        {0x3C951, verdicts[0]}, {0x3CA0D, verdicts[2]}, {0x3CACA, verdicts[3]},
        {0x3CB88, verdicts[4]}, {0x3CC45, verdicts[5]}, {0x3CD02, verdicts[6]},
    };
    // Checked before best_counts is read, so a record past its end draws nothing.
    if (record >= std::size(player_progress->best_counts)) {
        return;
    }
    const u32 rating = static_cast<u32>(s32{player_progress->best_counts[record]});
    // Only six of the eight verdicts occur here; the second and the last are reserved for the
    // flight. A rating without a case writes nothing.
    if (const auto* const found = find_case(cases, rating_entries, rating)) {
        write_verdict(found->verdict, 1);
    }
}

}  // namespace title
