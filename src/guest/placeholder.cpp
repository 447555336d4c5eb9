// Keeps the build whole until the guest has sources of its own.
#include "guest/guest.h"
