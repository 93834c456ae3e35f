#pragma once
#include "engine/core/Ref.h"

#include <string>

// Calls an operation by name after so many seconds of game time, and again every `interval` seconds if one is given.
// It goes on while the object is switched off, and ends with it.
void Invoke(const Ref<Object>& object, const std::string& operation, float seconds, float interval = 0);
// All calls of that name, or of the object.
void CancelInvoke(const Ref<Object>& object, const std::string& operation = {});
bool IsInvoking(const Ref<Object>& object, const std::string& operation = {});
