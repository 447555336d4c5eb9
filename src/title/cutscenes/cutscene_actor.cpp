// Finds what a camera sequence moves along with the camera, and loads how it moves.
//
// A cutscene's files name things by where they hang: parts between bars, the thing itself last. Where the game's own
// code is missing, a line of the sequence has such a name and the file of an animation: Actor(|troll, walk.anm).
#include "title/cutscenes/cutscene_actor.h"

#include <algorithm>
#include <cstring>
#include <string>

#include "guest/substitute.h"
#include "title/actors/glance_table.h"
#include "title/cutscenes/camera_sequence.h"
#include "title/cutscenes/cutscene_episode_phase.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/track_player.h"
#include "title/models/animation/value_table.h"
#include "title/objects/named_objects.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/linked_list.h"
#include "title/system/text_compare.h"

namespace title {

constexpr Text mouth_name{0x2087E4, "part2"};
constexpr Text opponent_name{0x2087F0, "headband"};  // has head_word in it without being a head

static bool has(Ptr<char> name, Ptr<char> word) {
    return std::strstr(name.get(), word.get());
}

/// Puts a text in the place of a name. Callers have room for any name there.
static void replace(Ptr<char> name, std::string_view text) {
    std::memcpy(name.get(), text.data(), text.size());
    name[static_cast<std::ptrdiff_t>(text.size())] = '\0';
}

GUEST_FUNCTION(sub_000CCCB0, cutscene_actor_classify_name);
Ptr<char> cutscene_actor_classify_name(Ptr<char> name) {
    constexpr Ptr<char> face_words[] = {face_word_1,
                                        Text{0x208864, "nose"},
                                        face_word_3,
                                        Text{0x208840, "chin"},
                                        Text{0x208834, "jaw"},
                                        Text{0x20882C, "ear"},
                                        Text{0x20881C, "hair"},
                                        Text{0x20880C, "hair"},
                                        Text{0x2087FC, "neck"}};
    constexpr Ptr<char> mouth_words[] = {mouth_name, face_name, Text{0x2087D0, "lip"}};
    // Names with it become head_name, but not the opponent who has it in his own.
    constexpr Text head_word{0x1FAF1C, "head"};
    const char* const bar = std::strrchr(name.get(), '|');
    const Ptr<char> part = bar ? name + (bar - name.get() + 1) : name;
    const auto has_any = [&](const auto& words) {
        return std::ranges::any_of(words, [&](Ptr<char> word) { return has(part, word); });
    };

    if (has(part, kept_part_word) || text_equals(part, Text{0x2088A4, "body"}) ||
        text_equals(part, Text{0x208898, "coat"})) {
        return part;
    }
    if (has(part, hand_word)) {
        replace(part, hand_name.get());
    } else if (has_any(face_words)) {
        replace(part, face_name.get());
    } else if (has(part, head_word) && !has(part, opponent_name)) {
        replace(part, head_name.get());
    } else if (has_any(mouth_words)) {
        replace(part, mouth_name.get());
    }
    return part;
}

/// Cuts off the mark of a scene: _H, S, C and E with a digit behind each.
static void cut_scene_mark(char* name) {
    constexpr char mark[] = "_H?S?C?E";
    for (char* begin = name + std::strlen(name); begin-- != name;) {
        const auto fits = [](char c, char wanted) { return wanted == '?' ? c != '\0' : c == wanted; };
        if (std::equal(mark, std::end(mark) - 1, begin, [&](char wanted, char c) { return fits(c, wanted); })) {
            *begin = '\0';
            return;
        }
    }
}

GUEST_FUNCTION(sub_000CCEA0, cutscene_actor_trim_name);
Ptr<char> cutscene_actor_trim_name(Ptr<char> name) {
    cut_scene_mark(name.get());
    if (*current_cutscene != 7) {
        return name;
    }
    const auto rename = [&](Ptr<char> first_word, Ptr<char> second_word, Ptr<char> base_name, std::size_t length) {
        if (has(name, first_word) || has(name, second_word)) {
            const char number = name[static_cast<std::ptrdiff_t>(std::strlen(name.get())) - 1];
            replace(name, std::string(base_name.get()).substr(0, length) + number);
        }
    };
    rename(first_walker_word, Text{0x2081BC, "guest_b"}, walker_base_name, 9);
    rename(Text{0x208190, "sitter_a"}, Text{0x20817C, "sitter_b"}, Text{0x2081FC, "listener_0"}, 10);
    return name;
}

GUEST_FUNCTION(sub_000CD330, cutscene_actor_extract_field);
void cutscene_actor_extract_field(Ptr<char> source, Ptr<char> destination) {
    const std::string_view text = source.get();
    const std::size_t end = text.rfind('|');
    const std::size_t begin = end == 0 || end == text.npos ? text.npos : text.rfind('|', end - 1);
    replace(destination, begin == text.npos ? "" : text.substr(begin + 1, end - begin - 1));
}

// ---- For images without the game's own code ----

/// Brings a name into the form that the level knows: without where it hangs, and without its scene.
static void prepare_name(Ptr<char> name) {
    const std::string text = name.get();
    replace(name, text.substr(text.rfind('|') + 1));
    cutscene_actor_trim_name(name);
}
GUEST_SUBSTITUTE(sub_000CD390, prepare_name);

/// A name with room for any that may take its place.
class ActorName {
  public:
    explicit ActorName(Ptr<char> name) { std::strncpy(*text_, name.get(), sizeof(*text_) / 2); }
    operator Ptr<char>() const { return text_.ptr().as<char>(); }

  private:
    GuestLocal<char[256]> text_;
};

/// Finds an object of the level, or the face, head or hand of one, which is named behind it.
static void find_staged(StagedFrame& staged, Ptr<char> name) {
    const ActorName own_name(name), part_name(name), owner_name(empty_text);
    cutscene_actor_prepare_name(own_name);
    staged.object = named_object_find(own_name);
    if (staged.object) {
        staged.frame = staged.object->frame;
        staged.has_place = staged.kind != StagedKind::face;
        return;
    }
    cutscene_actor_extract_field(part_name, owner_name);
    staged.object = named_object_find(cutscene_actor_trim_name(owner_name));
    if (staged.object && staged.object->frame) {
        staged.frame = scene_frame_find(staged.object->frame, cutscene_actor_classify_name(part_name), own_parts_only);
    }
}

/// Loads the animation that moves what an episode has staged.
static Ptr<FilePlayRecord> animate(StagedFrame& staged, Ptr<char> file) {
    switch (staged.kind) {
        case StagedKind::prop:
        case StagedKind::view:
            staged.attachment = track_player_create();
            return staged.attachment ? track_player_add_member(staged.attachment, file, ModelLoading::queued) : nullptr;
        case StagedKind::actor:
            if (const Ptr<PoseObject> pose = staged.object->models.pose) {
                object_pose_release_overrides(staged.object);
                return pose_animation_create(pose, file, ModelLoading::queued).as<FilePlayRecord>();
            }
            return nullptr;
        case StagedKind::face:
            staged.attachment = staged.frame->type == *model_node_type ? value_player_create() : nullptr;
            return staged.attachment ? value_player_add_member(staged.attachment, file, true) : nullptr;
        default:
            return nullptr;
    }
}

/// Stages what a part of the camera sequence names. Without an animation it stays where it is.
static void create_actor(Ptr<void> sequence_part, u32 kind) {
    const auto part = sequence_part.as<CameraSequencePart>();
    StagedFrame found{.kind = StagedKind(kind)};
    if (found.kind == StagedKind::view) {
        found.frame = *view_camera;
        found.has_place = true;
    } else {
        find_staged(found, part->name);
    }
    const auto staged = found.frame ? heap_new<StagedFrame>() : nullptr;
    if (!staged) {
        return;
    }
    *staged = found;
    if (part->animation_file) {
        part->animation = animate(*staged, part->animation_file);
    }
    staged->has_place = staged->has_place && part->animation;
    list_node_insert((*current_episode)->actors, staged->node, staged);
}
GUEST_SUBSTITUTE(sub_000D1AB0, create_actor);

}  // namespace title
