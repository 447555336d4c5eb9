// All that title code needs of the guest: number types, memory, typed pointers, functions and callbacks.
#pragma once

#include "guest/array.h"
#include "guest/function.h"
#include "guest/known.h"
#include "guest/local.h"
#include "guest/memory.h"
#include "guest/pointer.h"
#include "guest/types.h"
#include "guest/vectors.h"
