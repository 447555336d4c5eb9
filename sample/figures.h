// What moves by itself in the scene: a figure that walks with a lantern, and a ball that rolls in a valley.
#pragma once

#include "title_functions.h"

// Load their models, once the engine runs.
void figures_create(void);

ModelInstance* figures_walker(void);
SceneFrame* figures_lantern(void);

// Lets a 60th of a second pass, with the figure at a place in the world.
void figures_move(const Mat4* figure_place);

// Calls a function that draws a model at a place, for each of them.
typedef void DrawModel(const Model* model, const Mat4* place);
void figures_draw(DrawModel* draw);
