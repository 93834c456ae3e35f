#pragma once
#include "engine/scene/SceneObject.h"

class MapThemeData;
class Renderer;
class Texture;

// Parts of a map's theme, from its bundle if that is open. None for what it lacks.
Ref<SceneObject> LoadThemeTemplate(const MapThemeData& theme, const std::string& path);
Ptr<Texture> LoadThemeTexture(const MapThemeData& theme, const std::string& path);
// Gives all that share the object's material that picture; nothing without an object or a picture.
void DressWith(const Ref<SceneObject>& object, const Ptr<Texture>& picture);
