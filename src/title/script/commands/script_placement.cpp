// Parts of rooms can follow an object or each other.
#include "title/script/commands/script_placement.h"

#include "title/maths/random_numbers.h"
#include "title/objects/movers/object_motion.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/script/commands/script_places.h"
#include "title/script/script_context.h"

namespace title {

// Places frames and room items for scripts, ties items to objects or to each other, and draws
// random numbers. Names are resolved first, and the motion code is called only with what was
// found, so an unknown name changes nothing.
SCRIPT_COMMAND(sub_0004D1F0, script_frame_place);
void script_frame_place(ScriptContext& script, Ptr<char> name, f32 x, f32 y, f32 z, f32 angle_x, f32 angle_y,
                        f32 angle_z) {
    if (const ScriptPlace place = script_place_find(script, name)) {
        // Just one of item and frame is set, as script_place_find returns either a room item or a
        // frame.
        object_motion_place(place.item, place.frame, x, y, z, angle_x, angle_y, angle_z);
    }
}

SCRIPT_COMMAND(sub_0004C580, script_room_items_bind);
void script_room_items_bind(Ptr<NamedObject> object, Ptr<char> item) {
    for_each_room_item(item, [&](Ptr<RoomInstance> part) { object_motion_bind(part, object); });
}

SCRIPT_COMMAND(sub_0004C610, script_room_items_pair);
void script_room_items_pair(Ptr<char> first_item, Ptr<char> second_item) {
    const Ptr<RoomInstance> first = room_table_find_instance(first_item);
    const Ptr<RoomInstance> second = room_table_find_instance(second_item);
    if (first && second) {
        object_motion_pair(first, second);
    }
}

SCRIPT_COMMAND(sub_0004C910, script_random_get_between);
void script_random_get_between(f32& result, s32 lowest, s32 highest) {
    const u32 drawn = game_random_next();
    // Unsigned arithmetic lets the count wrap without undefined behaviour. From 3 to 6 the count
    // is 4, and a drawn 10 gives 3 + 10 % 4 = 5. A count of 0, as for the whole range of s32,
    // would divide by zero, so the result is then the lowest number.
    const u32 count = static_cast<u32>(highest) - static_cast<u32>(lowest) + 1;
    const u32 number = static_cast<u32>(lowest) + (count ? drawn % count : 0);
    // The step through s32 brings negative numbers back: from -2 to 2, a drawn 1 gives -1, not a
    // huge positive number.
    result = static_cast<f32>(static_cast<s32>(number));
}

}  // namespace title
