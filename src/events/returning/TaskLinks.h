#pragma once
#include "engine/core/Ptr.h"

class RCData;

void GoToTask(const Ptr<RCData>& task); // to where a task of a returning player can be done
