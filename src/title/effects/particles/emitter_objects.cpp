// Emitters that an object type describes belong to the type; each object that names one gets a copy.
#include "title/effects/particles/emitter_objects.h"

#include <algorithm>
#include <string_view>

#include "title/effects/particles/particle_emitter_record.h"
#include "title/effects/particles/particle_type.h"
#include "title/files/grammar_parser.h"
#include "title/level_files/object_type_file.h"
#include "title/objects/named_objects.h"
#include "title/scene/mesh_panel.h"
#include "title/scene/scene_frame.h"
#include "title/system/heap.h"

namespace title {

// Object types gather their emitters while type files are read, and objects pick from them later.
// emitter_object_add_grammar installs the hook that hands each created record to
// emitter_object_collect_record, which appends it to the emitter array of its type.
// emitter_object_create then copies a template object and clones the emitter whose name ends the
// object's name, so the records of a type have to be collected before its objects are made.
GUEST_FUNCTION(sub_00024250, emitter_object_add_grammar);
void emitter_object_add_grammar(Ptr<GrammarSection> parent) {
    *emitter_record_created = emitter_object_collect_record;
    particle_type_add_grammar(parent);
}

GUEST_FUNCTION(sub_00024100, emitter_object_collect_record);
void emitter_object_collect_record(Ptr<ParticleEmitterRecord> record) {
    const Ptr<ObjectTypeDef> type = particle_emitter_record_get_definition(record);
    // Both the array and its entries are guest pointers, so the size of the field is also that of
    // an entry: with 2 emitters listed this asks for room for 3. If the resize fails, the old
    // array and count stay as they were and the record is not listed.
    const u32 size = (type->emitter_count + 1) * sizeof(type->emitters);
    if (const auto emitters = heap_resize(type->emitters, size).as<Ptr<ParticleEmitterRecord>>()) {
        type->emitters = emitters;
        emitters[type->emitter_count++] = record;
    }
}

/// What stands behind the last full stop of a name, or the whole name.
static std::string_view emitter_name(std::string_view object_name) {
    // "lamp.fire" and "hall.lamp.fire" both give "fire", while "fire" and ".fire" come back whole.
    const std::size_t stop = object_name.rfind('.');
    return stop == std::string_view::npos || stop == 0 ? object_name : object_name.substr(stop + 1);
}

/// A copy of the type's first emitter of that name; null without one.
static Ptr<ParticleEmitterRecord> clone_emitter(const ObjectTypeDef& type, std::string_view name) {
    const auto emitters = items(type.emitters, type.emitter_count);
    const auto found =
        std::ranges::find_if(emitters, [&](Ptr<ParticleEmitterRecord> emitter) { return emitter->name == name; });
    return found == emitters.end() ? nullptr : particle_emitter_record_clone(*found);
}

GUEST_FUNCTION(sub_00024140, emitter_object_create);
Ptr<NamedObject> emitter_object_create(Ptr<NamedObject> source, Ptr<ObjectTypeDef> type) {
    constexpr auto no_kind = static_cast<NamedObject::Kind>(255);
    const Ptr<NamedObject> object = heap_new<NamedObject>();
    if (!object) {
        return nullptr;
    }
    *object = *source;
    // Has to follow the copy, which brings the template's kind along.
    object->kind = no_kind;
    if (type && object->name) {
        if (const Ptr<ParticleEmitterRecord> emitter = clone_emitter(*type, emitter_name(object->name.get()))) {
            object->emitter = emitter;
        }
    }
    // Without a match in the type, an emitter pointer copied from the template is still in place
    // and is built here too.
    if (object->emitter) {
        particle_emitter_record_create_panel(object->emitter,
                                             Ptr<Ptr<SceneFrame>>::of(object->frame).as<Ptr<MeshPanelNode>>());
        particle_emitter_record_build(object->emitter);
    }
    return object;
}

}  // namespace title
