// Runs the tool.
#include "support/film.h"

#include <gtest/gtest.h>

#include <cstdlib>

void make_film(const std::string& path, const std::string& options) {
    setenv("MAKE_FILM", MAKE_FILM, true);  // the shell takes variables as they are, whatever the folders are called
    setenv("FILM", path.c_str(), true);
    ASSERT_EQ(std::system(("\"$MAKE_FILM\" \"$FILM\" " + options).c_str()), 0);
}
