// Makes all effect classes available when a level starts and takes them away when it ends.
#pragma once

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/records.h"

namespace title {

/// A function of the title in a table that is made while the program starts, when few functions have their addresses.
class TitleFunction {
  public:
    constexpr TitleFunction(std::nullptr_t = nullptr) {}
    template <class Signature>
    constexpr TitleFunction(const Original<Signature>& original) : original_(original.address) {}
    template <class Result, class... Parameters>
    TitleFunction(Result (*function)(Parameters...)) : function_(reinterpret_cast<const void*>(function)) {}

    u32 address() const { return function_ ? guest::address_of_function(function_) : original_; }

  private:
    u32 original_ = 0;
    const void* function_ = nullptr;
};

/// What a class of effects builds on while it is in use.
struct EffectClassBase {
    void (*acquire)();
    void (*release)();
};
inline constexpr EffectClassBase no_base{};
inline constexpr EffectClassBase commanded_effects_base{commanded_effects_acquire, commanded_effects_release};
inline constexpr EffectClassBase effect_list_use{effect_list_init, effect_list_shutdown};

/// A class of effects: a node type of the scene, which is there while the class has users.
struct EffectClass {
    Ptr<u32> node_type;
    Ptr<u32> users;
    TitleFunction draw;
    TitleFunction destroy;
    EffectClassBase base = commanded_effects_base;
    void (*prepare)() = nullptr;  // called when the first user comes
};

/// Count a user of the class.
void effect_class_register(const EffectClass& effect_class);
void effect_class_unregister(const EffectClass& effect_class);

/// Register all classes of a family and list the names under which their effects are created.
void scenery_effects_register();
void commanded_effects_register();

void scenery_effects_unregister();
void commanded_effects_unregister();

/// Gives levels, scripts and spells a class of effects that the game does not have, by the name that they create it
/// with, and returns its node type. The class goes with those of the level.
u32 effect_class_add_own(const char* name, AnyCallback create, AnyCallback draw, AnyCallback destroy);

/// Names and create routines stand in the image, the links are written at run time.
inline constexpr Array<EffectNameEntry, 106> commanded_effect_names{0x21B118};

}  // namespace title
