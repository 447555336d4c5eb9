// Turns the blocks of a model's text definition into records while it is parsed.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Frees a parsed model definition with all its parts.
inline constexpr Original<void(Ptr<ModelDef> model)> model_definition_release{0x0016C9B0};

/// Starts a new model definition, stores it in the parse's slot and returns it.
inline constexpr Original<Ptr<ModelDef>(Ptr<Ptr<ModelDef>> slot)> model_definition_begin{0x0016DDA0};

/// Sorts the parts so that those drawn first come first, and counts them.
inline constexpr Original<void(Ptr<ModelDef> model)> model_definition_end{0x0016DDD0};

/// Makes room for the number of parts that the file announces.
inline constexpr Original<void(Ptr<ModelDef> model, Ptr<Ptr<char>> arguments)> model_definition_set_part_count{
    0x0016DEE0};

/// Marks all parts as skinned with a number of bone weights for each vertex.
inline constexpr Original<void(Ptr<ModelDef> model, Ptr<Ptr<char>> arguments)> model_definition_set_weights{0x0016DF50};

/// Takes the next part of the definition for filling and returns it.
inline constexpr Original<Ptr<PartDef>(Ptr<ModelDef> model)> model_definition_begin_part{0x0016DFC0};

/// Adds a material layer with up to four texture names to a part.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<Ptr<char>> arguments)> model_definition_add_layer{0x0016DFF0};

}  // namespace title
