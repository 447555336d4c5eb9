// Models of one part, which play until the test ends them.
#pragma once

#include "support/stand_in.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/scene/typed_object.h"
#include "title/system/linked_list.h"

// Makes models of one part under a given owner and drives them through the title's own play
// functions. The constructor registers a type whose last frame is always 60, make creates
// instances of it, and show starts one. The owner is kept by address, so it has to outlive this
// object.
class TestModels {
  public:
    static constexpr u8 last_frame = 60;

    explicit TestModels(title::MultiPartModelDef& owner)
        : owner_(Ptr<title::MultiPartModelDef>::of(owner)),
          player_(title::typed_object_create(
              static_cast<u16>(title::typed_object_register_type({.last_frame = tell_last_frame})),
              sizeof(title::TypedObject))) {
        stand_in(tell_last_frame, [](Ptr<title::TypedInstance>) { return u16{last_frame}; });
    }

    Ptr<title::MultiPartModel> make() const {
        using namespace title;
        const auto model = heap_new<MultiPartModel>();
        model->parts = heap_new<MultiPartSlot>();
        model->parts->part = typed_instance_create(player_, sizeof(AnimPlayRecord)).as<AnimPlayRecord>();
        model->parts->entry = heap_new<MultiPartEntry>();
        model->parts->entry->kind = MultiPartEntry::nothing;
        model->part_count = 1;
        model->owner = owner_;
        // Puts the model in the owner's list, with itself as the node's content.
        list_node_insert(owner_->models, model->node, model);
        return model;
    }

    void show(Ptr<title::MultiPartModel> model) const {
        title::multi_part_model_play(model, title::PlayMode::once, 0, last_frame, 30, 0);
    }
    // Acts on the model that the owner played last, so show has to come before this and before
    // end.
    void show_frame(f32 frame) const { title::multi_part_model_set_frame(owner_->last_played, frame); }
    void end() const {
        show_frame(last_frame);
        title::multi_part_model_stop(owner_->last_played);
    }

  private:
    // The type is registered with this function of the title, and the constructor has a lambda
    // answer for it.
    static constexpr Original<u16(Ptr<title::TypedInstance>)> tell_last_frame{0x1EC180};

    Ptr<title::MultiPartModelDef> owner_;
    Ptr<title::TypedObject> player_;
};
