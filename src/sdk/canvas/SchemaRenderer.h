#pragma once
#include <string>

// Draws what a schema describes over the whole game, once its pictures are there. Any of its buttons takes it away.
namespace SchemaRenderer {
void Render(const std::string& id, const std::string& schema);
void CloseCanvas();
}
