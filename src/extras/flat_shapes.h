// Flat shapes that belong to places all over a wide picture.
#pragma once

namespace extras {

/// What is drawn for the length of this scope keeps its shape where it is, not in the middle of a wide picture.
class ScatteredShapes {
  public:
    ScatteredShapes();
    ~ScatteredShapes();
    ScatteredShapes(const ScatteredShapes&) = delete;
    ScatteredShapes& operator=(const ScatteredShapes&) = delete;
};

}  // namespace extras
