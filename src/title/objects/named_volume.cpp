// The volumes of an object's type have names.
#include "title/objects/named_volume.h"

#include "title/level_files/object_type_file.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"

namespace title {

GUEST_FUNCTION(sub_000DC370, named_volume_copy);
Ptr<VolumeDef> named_volume_copy(Ptr<NamedObject> object, Ptr<char> name) {
    VolumeDef& volume = object->volume;
    const Ptr<VolumeDef> found = named_object_find_volume(object, name);
    if (!found) {
        volume.shape = VolumeDef::box;
        volume.centre = object->centre;
        volume.half_extents = object->half_extents;
        return nullptr;
    }
    volume = *found;
    constexpr auto cylinder = static_cast<VolumeDef::Shape>(4);
    if (volume.shape == VolumeDef::ball) {
        volume.half_extents.y = volume.half_extents.z = volume.half_extents.x;
    } else if (volume.shape == cylinder) {
        volume.half_extents.z = volume.half_extents.x;
    }
    return found;
}

}  // namespace title
