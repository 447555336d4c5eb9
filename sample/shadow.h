// The shadow of the figure on the ground.
#pragma once

#include "title_functions.h"

// The ground must hang on the same frame as the caster.
void shadow_create(ModelInstance* caster);
void shadow_destroy(void);

// Draws the caster as the sun sees it. Later, with the scene's camera, shadow_draw throws that picture on the ground.
void shadow_prepare(void);
void shadow_draw(void);
