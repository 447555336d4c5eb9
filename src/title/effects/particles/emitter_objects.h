// Gives level objects the particle emitters that their type files define.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creation hook: appends a parsed emitter record to the object type to which it belongs.
void emitter_object_collect_record(Ptr<ParticleEmitterRecord> record);

/// Makes a level object from the template, with the emitter that its name selects from the type, and returns it.
Ptr<NamedObject> emitter_object_create(Ptr<NamedObject> source, Ptr<ObjectTypeDef> type);

/// Installs the creation hook and adds the particle sections to the object type grammar.
void emitter_object_add_grammar(Ptr<GrammarSection> parent);

}  // namespace title
