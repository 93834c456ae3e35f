#pragma once
#include "engine/core/Event.h"

#include <string>

class SceneObject;

// Draws what a schema describes over the whole game, once its pictures are there. Any of its buttons takes it away.
namespace SchemaRenderApi {
void Render(const std::string& id, const std::string& schema);
void CloseCanvas();
inline Event<Ref<SceneObject>> onCanvas; // it stands over the game now
}
