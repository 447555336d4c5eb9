// Gives level objects the particle emitters that their type files define.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creation hook: appends a parsed emitter record to the object type to which it belongs.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record)> emitter_object_collect_record{0x00024100};

/// Makes a level object from the template, with the emitter that its name selects from the type, and returns it.
inline constexpr Original<Ptr<NamedObject>(Ptr<NamedObject> source, Ptr<ObjectTypeDef> type)> emitter_object_create{
    0x00024140};

/// Installs the creation hook and adds the particle sections to the object type grammar.
inline constexpr Original<void(Ptr<GrammarSection> parent)> emitter_object_add_grammar{0x00024250};

}  // namespace title
