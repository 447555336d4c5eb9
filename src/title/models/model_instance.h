// Places a model file in the scene as an object that can be suspended, resumed, lit and posed.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creates a scene frame that shows a model file, loaded now (1), queued (2), suspended (3) or without a file (other
/// kinds).
inline constexpr Original<Ptr<ModelInstance>(Ptr<char> name, Ptr<char> file_name, u32 load_kind)> model_instance_create{
    0x0016F6D0};

/// Destroy callback of the model node type: releases the instance's model file, taking back its suspension first.
inline constexpr Original<void(Ptr<ModelInstance> instance)> model_instance_destroy{0x0016F750};

/// Gives up the instance's need of its model data, which is unloaded at once when no other holder needs it.
inline constexpr Original<void(Ptr<ModelInstance> instance)> model_instance_suspend{0x0016F780};

/// Gives up the instance's need of its model data, which is unloaded after the given delay when no other holder needs
/// it.
inline constexpr Original<void(Ptr<ModelInstance> instance, u8 delay)> model_instance_suspend_later{0x0016F7A0};

/// Takes the suspension back and reloads the model file if needed, at once or through the loader thread.
inline constexpr Original<void(Ptr<ModelInstance> instance, bool queued)> model_instance_resume{0x0016F7C0};

/// Bounds callback: grows a box by the model's own box; false while the model is not loaded.
inline constexpr Original<bool(Ptr<ModelInstance> instance, Vec4& minimum, Vec4& maximum)> model_instance_grow_bounds{
    0x0016FFE0};

/// Sets the skeleton that poses the instance and returns it.
inline constexpr Original<Ptr<PoseObject>(Ptr<ModelInstance> instance, Ptr<PoseObject> pose)> model_instance_set_pose{
    0x001700C0};

/// Sets the object that supplies the instance's morph weights and returns it.
inline constexpr Original<Ptr<TypedObject>(Ptr<ModelInstance> instance, Ptr<TypedObject> morph_weights)>
    model_instance_set_morph_weights{0x001700D0};

/// Sets the object that is asked before each draw of the instance and returns it.
inline constexpr Original<Ptr<TypedObject>(Ptr<ModelInstance> instance, Ptr<TypedObject> handler)>
    model_instance_set_draw_handler{0x001700E0};

/// Sets the mask of lights that do not light the instance and returns it.
inline constexpr Original<u32(Ptr<ModelInstance> instance, u32 excluded_lights)> model_instance_set_light_mask{
    0x001700F0};

}  // namespace title
