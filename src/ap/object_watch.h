// Reports the objects of a level that the player collects, opens or destroys.
#pragma once

#include <limits>
#include <string>
#include <vector>

#include "guest/guest.h"
#include "guest/vectors.h"
#include "title/records.h"

namespace ap {

/// An object counts when the hero has collected or opened it, and when it vanishes while he is near, but not when the
/// part of the level that it belongs to is released.
class ObjectWatch {
  public:
    /// Forgets the objects of the level before.
    void begin_level();

    /// Looks at all of them, once in a frame.
    void update(const Vec3& hero_place);

  private:
    struct Watched {
        Ptr<title::NamedObject> object;
        std::string key;
        bool is_there = false;
        f32 distance = std::numeric_limits<f32>::infinity();  // from the hero, when it was there last
    };

    bool part_has_gone();
    void find_objects();

    std::vector<Watched> watched_;  // those that the catalog knows
    u32 object_count_ = 0;          // of the level, when they were looked for
    u32 part_count_ = 0;            // of the level, in the frame before
    u32 load_count_ = 0;            // of objects that the level had loaded by then
};

}  // namespace ap
