#pragma once
#include "core/commands/RevealCommand.h"

using PostMatchRevealCommand = Commands::RevealCommand;
