#pragma once
#include "engine/core/Ptr.h"
#include "sdk/core/ServiceBehaviour.h"

// What the running game reports by itself: that it runs, and how smoothly.
Ptr<IServiceBehaviour> MakeHeartbeat();
Ptr<IServiceBehaviour> MakeFpsRecorder();
