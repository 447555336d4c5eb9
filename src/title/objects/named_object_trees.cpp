// All walks take the parts of an object first.
#include "title/objects/named_object_trees.h"

#include "title/actors/actor_record.h"
#include "title/effects/particles/particle_emitter_record.h"
#include "title/effects/scenery/flame_lights.h"
#include "title/files/file_stream.h"
#include "title/files/resource_cache.h"
#include "title/hero/touching/contact_registry.h"
#include "title/level_files/level_effect.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/lights/light_table.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/model_instance.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/character_shadow.h"
#include "title/objects/ground_shades.h"
#include "title/objects/named_object_bounds.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/objects/pickup_object.h"
#include "title/rooms/room_activation.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/typed_object.h"
#include "title/script/event_bindings.h"
#include "title/shadows/shadow_record.h"
#include "title/sound/object_sound.h"
#include "title/spells/effect_flight.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/linked_list.h"
#include "title/system/released.h"

namespace title {

namespace {

/// Loops of opened containers and active sockets end with a freeze and begin again with the object.
void restart_loop(Ptr<NamedObject> object) {
    constexpr Number on{0x1FABAC, 0.5};  // what the property must exceed
    constexpr f32 rate = 24;
    const auto restart = [&](Ptr<char> property, u32 frame) {
        // An object without the property counts as 0, which is not above 0.5, so nothing restarts.
        if (named_object_number(object, property, 0) > on) {
            multi_part_def_swap_and_play(object->models, PlayMode::once, frame, frame, rate, 0);
        }
    };
    switch (object->class_number) {
        case ObjectClass::socket:
            return restart(active_property, last_animation_frame);
        case ObjectClass::card_place:
            return restart(opened_property, 63);
        case ObjectClass::container:
            return restart(opened_property, last_animation_frame);
        default:
            return;
    }
}

/// Objects name one another. So do their event links, and the records with which actors act.
const Holder objects{[] {
    // The table can have gaps, since named_object_release puts null in the place of each object it
    // destroys.
    for (const Ptr<NamedObject> object : named_objects.first(*named_object_count)) {
        if (object) {
            forget_released_in_block(object);
            forget_released_in_block(object->event_bindings);
        }
        if (object && object->kind == NamedObject::actor) {
            // Only actors continue the common head as an ActorRecord, so the kind must be checked
            // before this cast.
            forget_released_in_block(object.as<ActorRecord>()->controller);
        }
    }
}};

void release_by_kind(Ptr<NamedObject> object) {
    // Kinds without a case get only the common steps of named_object_release.
    switch (object->kind) {
        case NamedObject::level_effect:
            return level_effect_release(object.as<LevelEffectObject>());
        case NamedObject::sound:
            return object_sound_destroy(object.as<ObjectSound>());
        case NamedObject::pickup:
            return pickup_object_release(object.as<PickupObject>());
        default:
            return;
    }
}

void release_frame(Ptr<NamedObject> object) {
    if (!object->frame) {
        return;
    }
    // Each call gives one use back.
    while (light_table_release(object)) {
    }
    while (character_shadow_remove(nullptr, object, nullptr)) {
    }
    ground_shade_detach_entry(object);
    // The frames go last, after the lights, shadows and ground shade that were attached through
    // the object.
    named_object_release_frames(object->frame);
}

void release_emitters(ObjectTypeDef& definition) {
    // The definition is shared by all objects of the type. The first one released frees these
    // records, and the cleared pointer makes the others skip this.
    if (definition.emitters) {
        for (const Ptr<ParticleEmitterRecord> emitter : items(definition.emitters, definition.emitter_count)) {
            heap_free(emitter);
        }
        heap_free(definition.emitters);
        definition.emitters = nullptr;
        definition.emitter_count = 0;
    }
}

template <class Visit>
void for_each_model(Ptr<SceneFrame> frame, Visit visit) {
    // Callers pass the frame of an object unchecked, and it is null for objects without one.
    if (!frame) {
        return;
    }
    // The type must match before the cast. A node of another type is not visited, but the models
    // below it still are.
    if (frame->type == *model_node_type) {
        visit(frame.as<ModelInstance>());
    }
    scene_frame_for_each_child(frame, SceneLink::is_visitor,
                               [&](Ptr<SceneFrame> child) { for_each_model(child, visit); });
}

}  // namespace

GUEST_FUNCTION(sub_00025C90, named_object_freeze);
void named_object_freeze(Ptr<NamedObject> object) {
    // Parts come before the test of the flag, so a part that is still running is frozen even if
    // its owner was frozen earlier.
    named_object_for_each_part(object, named_object_freeze);
    if (object->flags & NamedObject::frozen) {
        return;
    }
    if (object->class_number == ObjectClass::sound) {
        object_sound_deactivate(object.as<ObjectSound>());
    } else {
        // Models in the frame tree are suspended before the animations are unloaded;
        // named_object_resume goes the opposite way.
        named_object_suspend_models(object->frame);
        multi_part_def_unload(object->models);
    }
    object->flags |= NamedObject::frozen;
}

GUEST_FUNCTION(sub_00025DE0, named_object_resume);
void named_object_resume(Ptr<NamedObject> object) {
    // The frozen flags stay set during a level change, so a later call can still resume these
    // objects.
    if (*game_state == GameState::level_change) {
        return;
    }
    named_object_for_each_part(object, named_object_resume);
    if (!(object->flags & NamedObject::frozen)) {
        return;
    }
    if (object->class_number == ObjectClass::sound) {
        object_sound_activate(object.as<ObjectSound>());
    } else {
        multi_part_def_reload(object->models, *game_state != GameState::loading);
        named_object_resume_models(object->frame);
    }
    object->flags &= ~NamedObject::frozen;
    // Comes after the reload, because the loop is played from the object's models.
    restart_loop(object);
}

GUEST_FUNCTION(sub_0014B570, named_object_suspend_models);
void named_object_suspend_models(Ptr<SceneFrame> frame) {
    constexpr u8 delay = 3;  // ticks; the picture that is being drawn may still show them
    for_each_model(frame, [](Ptr<ModelInstance> model) {
        // A model that is suspended already is left alone, so freezing the same tree again does
        // not suspend it twice.
        if (model->flags & ModelInstance::suspended) {
            return;
        }
        if (*game_state == GameState::loading) {
            model_instance_suspend(model);
        } else {
            model_instance_suspend_later(model, delay);
        }
    });
}

GUEST_FUNCTION(sub_0014B990, named_object_resume_models);
void named_object_resume_models(Ptr<SceneFrame> frame) {
    for_each_model(frame, [](Ptr<ModelInstance> model) {
        if (model->flags & ModelInstance::suspended) {
            model_instance_resume(model, *game_state != GameState::loading);
        }
    });
}

GUEST_FUNCTION(sub_00025FA0, named_object_place);
void named_object_place(Ptr<NamedObject> object) {
    if (object->flags & NamedObject::placed) {
        return;
    }
    named_object_for_each_part(object, named_object_place);
    // An object without a frame has no models to wait for. One whose models are still loading
    // stays unmarked, so a later call tries again.
    if (!object->frame || room_frame_tree_is_loaded(object->frame)) {
        named_object_measure(object);
        object->flags |= NamedObject::placed;
    }
}

GUEST_FUNCTION(sub_000256E0, named_object_release);
void named_object_release(Ptr<NamedObject> object) {
    // Declared first, so it is destroyed last, after the object's place in the table has been
    // cleared.
    const Release release;
    // Parts are found through their owner's name, so they have to go while the owner still exists.
    named_object_for_each_part(object, named_object_release);
    release_by_kind(object);
    release_frame(object);
    // The node is a member of the object, so the list would run through freed memory if it were
    // still linked after heap_free.
    list_node_unlink(object->node);
    event_bindings_forget_object(object);
    flame_light_remove(object);
    if (object->class_number == ObjectClass::emitter) {
        named_object_release_emitter(object);
    }
    // Reads the definition, and so must come before named_object_release_holdings gives back the
    // object's use of it.
    release_emitters(*object->definition);
    named_object_release_holdings(object);
    heap_free(object);
    // Only compares the address, which is no longer followed. The place becomes null and the table
    // keeps its length, so other objects keep their table_index.
    std::ranges::replace(named_objects.first(*named_object_count), object, nullptr);
}

void named_object_release_holdings(Ptr<NamedObject> object) {
    heap_free(object->event_bindings);
    // The records are destroyed before the list that points to them is freed; the same goes for
    // the hooks below.
    std::ranges::for_each(items(object->model_parts, object->model_part_count), typed_object_destroy);
    heap_free(object->model_parts);
    std::ranges::for_each(items(object->hooks, object->hook_count), typed_object_destroy_with_members);
    heap_free(object->hooks);
    multi_part_def_release(object->models);
    // Frees the values but not the texts they point to: those stored by named_object_set_property
    // belong to the level's pool.
    heap_free(object->property_values);
    // Gives back the one use that the object holds. A second call for the same object would take
    // away a use that belongs to another.
    --object->definition_resource->fetch_count;
}

GUEST_FUNCTION(sub_00025640, named_object_release_frames);
void named_object_release_frames(Ptr<SceneFrame> frame) {
    const Release release;
    // Each child takes itself out of the list.
    for (auto link = frame->links[SceneLink::to_child]; link;) {
        if (link->flags & SceneLink::is_visitor) {
            // Visitors are not destroyed and stay in the list, so the walk has to step past them.
            link = link->next;
        } else {
            named_object_release_frames(link->frame);
            // The link just followed is gone with its child, so the walk starts again at the head.
            // With a visitor V and children A and B, it passes V, destroys A, passes V again,
            // destroys B, passes V once more and ends.
            link = frame->links[SceneLink::to_child];
        }
    }
    // Shadow parameters are looked up by the frame, so they are removed while it still exists.
    shadow_params_remove(frame);
    scene_frame_destroy(frame);
}

}  // namespace title
