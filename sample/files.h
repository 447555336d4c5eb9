// Where the sample keeps its files, and how it opens them.
#pragma once

#include "kernel.h"

#define DISC "\\??\\D:\\"
#define OWN_DATA "\\??\\T:\\"  // a folder of the hard disk

Status open_file(Handle* file, const char* path, u32 access, u32 disposition);

// Saves a picture as a BMP file, which tools/check-pictures looks at.
enum { PICTURE_WIDTH = 640, PICTURE_HEIGHT = 480 };
void save_pixels(const char* path, const void* pixels);
