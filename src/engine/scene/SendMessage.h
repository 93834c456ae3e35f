#pragma once
#include "engine/core/Any.h"
#include "engine/core/Ref.h"
#include <string_view>

// Calls the registered operation of that name on every component that has one. Inactive objects hear nothing,
// and an unknown name is ignored.
void SendMessage(const Ref<SceneObject>& object, std::string_view operation, const Any& argument = {});
void SendMessageBelow(const Ref<SceneObject>& top, std::string_view operation, const Any& argument = {}); // the object and its children
void SendMessageToAll(std::string_view operation, const Any& argument = {});                              // in all loaded scenes
