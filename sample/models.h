// The boat that check_models loads.
#pragma once

#include "title_functions.h"

extern const Model* boat_model;
