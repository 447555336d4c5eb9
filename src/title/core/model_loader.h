// Loads a model with its textures and collision shape, and frees it again.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes the list of texture stages that a part's stage names ask for and returns it.
inline constexpr Original<Ptr<StageList>(Ptr<PartDef> part)> model_loader_create_stages{0x0016CBA0};

/// Copies a part's material layers into the model and loads the textures they name.
inline constexpr Original<void(Ptr<PartDef> part, Ptr<ModelPart> out)> model_loader_bind_textures{0x0016CC60};

/// Loads a model from its compiled file or its text definition and returns it.
inline constexpr Original<Ptr<ModelResource>(Ptr<char> name)> model_loader_load{0x0016D460};

/// Gives back a model's textures and frees all it holds.
inline constexpr Original<void(Ptr<char> name, Ptr<ModelResource> model)> model_loader_release{0x0016DCB0};

}  // namespace title
