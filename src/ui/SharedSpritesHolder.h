#pragma once
#include "core/Singleton.h"

class Sprite;

// Pictures that many screens share.
class SharedSpritesHolder : public Singleton<SharedSpritesHolder> {
    COMPONENT(SharedSpritesHolder, Singleton<SharedSpritesHolder>)
public:
    // Of a class, counted from black to purple, and a style.
    Ptr<Sprite> GetClassGemSprite(int classIndex, std::string_view style);
};
