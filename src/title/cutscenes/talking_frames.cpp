// Lets actors move their mouths at random while a cutscene plays.
#include "title/cutscenes/talking_frames.h"

#include <algorithm>
#include <cctype>
#include <cstring>

#include "title/cutscenes/cutscene_episode_phase.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/effects/effect_class.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/model_instance.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/typed_object.h"
#include "title/system/text_compare.h"

namespace title {

// Collects the mouth frames of actors whose names mark them as talkers, and then flips those
// mouths between shut and open at random. The start routine fills talking_frames from index 1 on
// and sets the count, so it must run before the update, which makes one step for each whole frame
// that has passed. frame_talks and talk_counters belong to the same mouths but sit one index
// lower.
static bool talks(Ptr<char> name) {
    constexpr Ptr<char> words[] = {Text{0x208930, "TALKER1"}, Text{0x208920, "TALKER2"}, Text{0x20890C, "TALKER3"},
                                   Text{0x208900, "TALKER4"}, Text{0x2088F4, "TALKER5"}, Text{0x2088E0, "TALKER6"},
                                   Text{0x2088CC, "TALKER7"}};
    return std::ranges::any_of(words, [&](Ptr<char> word) { return std::strstr(name.get(), word.get()); }) &&
           !text_equals(name, Text{0x2088C0, "mute 1"}) && !text_equals(name, Text{0x2088B4, "mute 2"});
}

GUEST_FUNCTION(sub_000CCFC0, talking_frames_start);
void talking_frames_start() {
    constexpr Text mouth_name{0x2087E4, "part2"};
    // Entry 0 stays null and is counted, so that the look at the previous entry below stays in
    // range even for the first mouth.
    std::ranges::fill(talking_frames, nullptr);
    *talking_frame_count = 1;
    if (!*current_episode) {
        return;
    }
    for (const Ptr<StagedFrame> staged : staged_frames(**current_episode)) {
        const Ptr<NamedObject> actor = staged->object;
        if (!actor || !actor->name) {
            continue;
        }
        // strstr tells capitals from small letters and the talker words are in capitals, so the
        // stored name itself is raised first.
        for (Ptr<char> c = actor->name; *c; ++c) {
            *c = static_cast<char>(std::toupper(static_cast<u8>(*c)));
        }
        const Ptr<SceneFrame> mouth = !cutscene_has_group() && talks(actor->name)
                                          ? scene_frame_find(actor->frame, mouth_name, own_parts_only)
                                          : nullptr;
        const u32 count = *talking_frame_count;
        // The step later hands the draw handler to move_mouth, so a mouth without one is left out.
        // The comparison with the last entry drops only repeats that follow directly.
        if (mouth && mouth.as<ModelInstance>()->draw_handler && count < u32{talking_frames.size()} &&
            mouth != talking_frames[count - 1]) {
            talking_frames[count] = mouth;
            ++*talking_frame_count;
        }
    }
}

/// Opens or shuts a mouth: its animation has the open positions behind the shut ones.
static void move_mouth(Ptr<TypedObject> animation, b8& talks) {
    // Position 2 goes to 6 and keeps the flag set, and 6 goes back to 2 and clears it. An opened
    // mouth therefore shuts at its next move and then rests until chance picks it again.
    constexpr f32 last_shut = 3, apart = 4;
    const f32 position = static_cast<f32>(anim_play_current_get_frame(animation));
    talks = !(position > last_shut);
    anim_play_current_set_frame(animation, talks ? position + apart : position - apart);
}

constexpr Array<b8, 31> frame_talks{0x33FBCD};    // for talking_frames without the first
constexpr Array<u8, 31> talk_counters{0x33FEAD};  // frames until the mouth moves again

static void step() {
    constexpr u8 frames_a_move = 8;
    const u32 count = *talking_frame_count;
    // A count of 3 gives 96, so the remainders 97 to 99 start a mouth; a count of 30 gives 90, so
    // 91 to 99 do.
    const u32 rest = count <= 3 ? 96 : 100 - count / 3;  // of a hundred frames, those in which nobody begins to talk
    for (u32 i = 0; i + 1 < count; ++i) {
        // The counter advances only while the flag is set, because && skips it otherwise.
        if (frame_talks[i] && ++talk_counters[i] >= frames_a_move) {
            move_mouth(talking_frames[i + 1].as<ModelInstance>()->draw_handler, frame_talks[i]);
            talk_counters[i] = 0;
        }
        if (game_random_next() % 100 > rest) {
            frame_talks[i] = true;
        }
    }
}

GUEST_FUNCTION(sub_000CD210, talking_frames_update);
void talking_frames_update() {
    for (u32 steps = effect_whole_frame_steps(); steps > 0; --steps) {
        step();
    }
}

}  // namespace title
