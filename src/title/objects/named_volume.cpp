// The volumes of an object's type have names.
#include "title/objects/named_volume.h"

#include "title/level_files/object_type_file.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"

namespace title {

// Copies the named volume whole into the object, then replaces the copy's half extents with the
// result of volume_half_extents. If none is found, the object's own bounds make a box, and the
// volume's name and axes keep their old values.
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
    volume.half_extents = volume_half_extents(volume);
    return found;
}

}  // namespace title
