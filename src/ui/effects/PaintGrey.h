#pragma once

class SceneObject;

// Takes the colour out of all pictures of a tile, or gives it back.
void PaintGrey(const SceneObject& tile, bool isGrey);
