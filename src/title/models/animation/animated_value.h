// Animates the panels of certain level objects.
#pragma once

#include "guest/guest.h"
#include "title/models/animation/anim_play_record.h"
#include "title/records.h"
#include "title/scene/typed_object.h"

namespace title {

/// Animates the panel of a level object. More may follow.
struct AnimatedValue : TypedObject {
    AnimPlayRecord play;  // its only member
    b8 is_active;         // scripts switch it like an emitter
    u8 unknown_77[3];
};

/// What an animated value does. Its user fills the words from the properties of a level object.
struct AnimatedValueSettings {
    u32 element_count;  // in the panel
    f32 values[32];
};
static_assert(sizeof(AnimatedValueSettings) == 132);

/// Type handler: computes the animated shape of a level object's panel before it is drawn.
inline constexpr Original<bool(Ptr<TypedObject> object, Ptr<SceneFrame> target, const Mat4* matrix)>
    animated_value_evaluate{0x00180190};

/// Type handler: frees the object's own data block before the object is freed.
inline constexpr Original<void(Ptr<TypedObject> object)> animated_value_release{0x001805D0};

/// Registers the type of animated values.
void animated_value_register();

/// Create an animated value, and give it other settings.
inline constexpr Original<Ptr<TypedObject>(Ptr<const AnimatedValueSettings> settings)> animated_value_create{
    0x00180640};
inline constexpr Original<void(Ptr<TypedObject> object, Ptr<const AnimatedValueSettings> settings)>
    animated_value_configure{0x001808E0};

}  // namespace title
