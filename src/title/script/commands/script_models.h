// Lets scripts load and release models, wait for resources and run the carried-prop sequence.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Plays an object animation in which a second object is taken and carried; waits until it has ended.
bool script_prop_hand_over(Ptr<NamedObject> object);

/// Has lost its effect.
void script_object_ignore_value(Ptr<NamedObject>, f32);

/// Keeps the lights of a mask off the models of an object.
void script_model_set_light_mask(Ptr<NamedObject> object, s32 mask);

/// Waits until an object's models or sounds are loaded.
bool script_object_resources_wait(Ptr<NamedObject> object);

/// Loads the named multi-part model for an object and marks it as loaded by a script.
void script_model_load(Ptr<NamedObject> object, Ptr<char> name);

/// Releases a model that script_model_load has loaded.
void script_model_release(Ptr<NamedObject> object, Ptr<char> name);

}  // namespace title
