// Motions belong to the level and go on when the script has ended.
#include "title/script/commands/script_motion.h"

#include "title/level_files/level_object_loader.h"
#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"
#include "title/objects/movers/object_motion.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/commands/script_places.h"
#include "title/script/script_context.h"

namespace title {

// Resolves a name to a room item or a scene frame and gives both to the object motion code, which
// moves, turns, places or releases whichever was found. A name that matches nothing is ignored.
// Offsets for objects are given along the object's own axes and rotated into the world before the
// motion is set.
SCRIPT_COMMAND(sub_00049060, script_motion_set_offset);
void script_motion_set_offset(ScriptContext& script, Ptr<char> name, f32 x, f32 y, f32 z, f32 value) {
    if (const ScriptPlace place = script_place_find(script, name)) {
        const Vec3 offset{x, y, z};
        object_motion_set_move(place.item, place.frame,
                               place.is_object ? rotate(offset, scene_frame_world(place.frame)) : offset, value);
    }
}

SCRIPT_COMMAND(sub_00049320, script_motion_set_object_offset);
void script_motion_set_object_offset(Ptr<char> object_name, f32 x, f32 y, f32 z, f32 value) {
    const Ptr<NamedObject> object = named_object_find(object_name);
    if (object && object->frame) {
        // There is no room item in this case, and the offset is always rotated: for an object
        // turned by 90 degrees about y, an offset along x moves it along the world's z axis.
        object_motion_set_move(nullptr, object->frame, rotate({x, y, z}, scene_frame_world(object->frame)), value);
    }
}

SCRIPT_COMMAND(sub_000493B0, script_motion_set_turn);
void script_motion_set_turn(Ptr<char> name, f32 x, f32 y, f32 z, f32 value) {
    const Ptr<RoomInstance> item = room_table_find_instance(name);
    const Ptr<NamedObject> root = *root_object;
    // A room item takes precedence; the frames below the root object are searched only when there
    // is none and the root exists.
    const Ptr<SceneFrame> frame = item || !root ? nullptr : scene_frame_find(root->frame, name, own_parts_only);
    if (item || frame) {
        // Scripts give degrees. The value is converted along with the three angles, so 180 arrives
        // as about 3.14.
        object_motion_set_turn(item, frame, Vec3{x, y, z} * radians_per_degree, value * radians_per_degree);
    }
}

SCRIPT_COMMAND(sub_000494F0, script_motion_remove);
void script_motion_remove(ScriptContext& script, Ptr<char> name) {
    if (const ScriptPlace place = script_place_find(script, name)) {
        object_motion_remove(place.item, place.frame);
    }
}

SCRIPT_COMMAND(sub_0004D1F0, script_frame_place);
void script_frame_place(ScriptContext& script, Ptr<char> name, f32 x, f32 y, f32 z, f32 angle_x, f32 angle_y,
                        f32 angle_z) {
    if (const ScriptPlace place = script_place_find(script, name)) {
        // The angles are handed on as the script gave them, without the conversion that the turn
        // command makes.
        object_motion_place(place.item, place.frame, x, y, z, angle_x, angle_y, angle_z);
    }
}

}  // namespace title
