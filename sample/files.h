// Where the sample keeps its files, and how it opens them.
#pragma once

#include "kernel.h"

#define DISC "\\??\\D:\\"
#define OWN_DATA "\\??\\T:\\"  // a folder of the hard disk

Status open_file(Handle* file, const char* path, u32 access, u32 disposition);
