// Shows the commands of level scripts to the multiworld client, and writes them into the log:
//
//   RECOMP_SCRIPT_TRACE=1   every command with its arguments
//   RECOMP_SPEECH_TRACE=1   what scripts have said, and what keeps them from it; so does the setting debug_logs
#pragma once

#include <string>

#include "guest/guest.h"
#include "title/records.h"

namespace extras {

/// The arguments of a command as a reader knows them: "text", object, object=value, number.
std::string script_arguments_text(const title::ScriptCommandDesc& command, Ptr<title::ScriptArgument> arguments);

}  // namespace extras
