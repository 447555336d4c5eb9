// All that title code needs of the guest: number types, memory, typed pointers, functions and callbacks.
#pragma once

#include "guest/types.h"
