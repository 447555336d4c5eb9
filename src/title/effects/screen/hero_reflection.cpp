// A reflection is the tree of an object drawn once more while the scene is mirrored.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/effects/screen/hero_reflection.h"

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/drawing/render_transform.h"
#include "title/maths/matrix_builders.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

constexpr Ptr<Ptr<NamedObject>> reflected_object{held<0x355B28>};  // mirrored beside the hero; null: none

GUEST_FUNCTION(sub_0013B0B0, hero_reflection_reset);
void hero_reflection_reset() {
    *reflected_object = nullptr;
}

GUEST_FUNCTION(sub_0013B0D0, hero_reflection_draw_tree);
void hero_reflection_draw_tree(Ptr<SceneFrame> frame, const Mat4& matrix) {
    if (frame->is(SceneFrame::hidden)) {
        return;
    }
    if (const AnyCallback draw = node_types[frame->type].draw) {
        Mat4 place;
        scene_frame_interpolated_matrix(frame, place);
        draw.as<NodeDraw>()(frame, place * matrix, false);
    }
    scene_frame_for_each_child(frame, 0, [&](Ptr<SceneFrame> child) { hero_reflection_draw_tree(child, matrix); });
}

// In which plane the game reflects is known to the game alone; here it is the floor.

static void draw_reflected(Ptr<NamedObject> object) {
    constexpr Vec3 up{0, 1, 0};
    const Ptr<ActorRecord> hero = *hero_actor;
    if (!hero || !object || !object->frame) {
        return;
    }
    mat4_set_mirror(*mirror_matrix, up, scene_frame_world(hero->frame).translation());
    *scene_is_mirrored = 1;
    hero_reflection_draw_tree(object->frame, identity);
    *scene_is_mirrored = 0;
}

static void draw_hero() {
    draw_reflected(*hero_actor);
}

static void draw_extra() {
    if (!*reflected_object) {
        constexpr Text reflected_object_name{0x1FAE08, "s215"};
        *reflected_object = named_object_find(reflected_object_name);
    }
    draw_reflected(*reflected_object);
}

static void draw_reflections() {
    const Ptr<ActorRecord> hero = *hero_actor;
    const Ptr<RoomRecord> room = hero && hero->frame ? room_find_by_frame(hero->frame) : nullptr;
    if (room && (text_equals(room->frame->name, Text{0x20C940, "mirror a"}) ||
                 text_equals(room->frame->name, second_mirror_room_name))) {
        hero_reflection_draw_hero();
        hero_reflection_draw_extra();
    }
}

GUEST_SUBSTITUTE(sub_0013B160, draw_hero);
GUEST_SUBSTITUTE(sub_0013B1F0, draw_extra);
GUEST_SUBSTITUTE(sub_0013B2B0, draw_reflections);

}  // namespace title
