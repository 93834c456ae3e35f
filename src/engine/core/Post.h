#pragma once
#include "engine/core/Callback.h"

// Runs a call on the main thread in the arrivals step of the next frame. Works from any thread and keeps the order.
void Post(Callback<> call);

// Runs what was posted so far; what these calls post waits for the next frame.
void RunPosted();

bool IsMainThread();
