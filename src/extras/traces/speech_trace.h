// Writes into the log what scripts have said, and what keeps them from it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace extras {

bool speech_is_traced();

/// Looks at a command. From the first that speaks on, all commands of its script are logged.
void trace_speech(const title::ScriptCommandDesc& command, title::ScriptContext& context,
                  Ptr<title::ScriptArgument> arguments);

}  // namespace extras
