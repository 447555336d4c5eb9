// Lets scripts load and release models, wait for resources and run the carried-prop sequence.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command #101: plays an object animation in which a second object is taken and carried; waits until it has ended.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_prop_hand_over{
    0x0004A260};

/// Command #65: only calls the empty title routine; no effect.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_object_ignore_value{
    0x0004A950};

/// Command #78: stores the light exclusion mask in every model instance under an object's frame.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_model_set_light_mask{
    0x0004AD60};

/// Command #79: waits (returns 0) until an object's models or sounds are loaded.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_object_resources_wait{
    0x0004AD90};

/// Command #115: loads the named multi-part model for an object and marks it as loaded by a script.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_model_load{
    0x0004B000};

/// Command #116: releases a multi-part model that command #115 loaded.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_model_release{
    0x0004B0E0};

}  // namespace title
