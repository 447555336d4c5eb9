// In one corridor the game draws a pupil twice at the same place. RECOMP_HIDE_CHARACTERS=0 leaves both there.
#include <strings.h>

#include <cstdlib>

#include "extras/checked_reads.h"
#include "title/models/model_instance.h"
#include "title/models/model_renderer.h"
#include "title/objects/named_objects.h"

namespace title {
namespace {

constexpr const char* pupil_name = "GCFloor1CloistersCorridorPupil";

/// Null in levels without him. He is looked for only now and then, because everything that is drawn asks for him.
Ptr<NamedObject> find_pupil() {
    constexpr u32 calls_between_searches = 1024;
    static Ptr<NamedObject> pupil;
    static u32 calls = 0;
    const bool is_there = extras::checked(pupil) && pupil->node.owner == pupil &&
                          strcasecmp(extras::checked_name(pupil).c_str(), pupil_name) == 0;
    if (!is_there) {
        pupil = ++calls % calls_between_searches == 0 ? named_object_find(GuestText(pupil_name)) : nullptr;
    }
    return pupil;
}

bool have_same_place(const SceneFrame& a, const SceneFrame& b) {
    return distance_squared(a.world().translation(), b.world().translation()) == 0;
}

bool is_duplicate(Ptr<ModelInstance> instance) {
    const Ptr<NamedObject> pupil = find_pupil();
    return pupil && pupil->frame && pupil->frame != instance && have_same_place(*pupil->frame, *instance);
}

}  // namespace

GUEST_FUNCTION(sub_0016FAC0, model_renderer_draw);
void model_renderer_draw(Ptr<ModelInstance> instance, const Mat4& world, bool is_sorted_pass) {
    static const bool hides = [] {
        const char* const value = std::getenv("RECOMP_HIDE_CHARACTERS");
        return !value || *value != '0';
    }();
    if (!hides || !is_duplicate(instance)) {
        model_renderer_draw_unhooked(instance, world, is_sorted_pass);
    }
}

}  // namespace title
