#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"

class Image;
class Sprite;

// Pictures that many screens share.
class SharedSpritesHolder : public Singleton<SharedSpritesHolder> {
    COMPONENT(SharedSpritesHolder, Singleton<SharedSpritesHolder>)
public:
    // Of a class, counted from black to purple, and a style.
    Ptr<Sprite> GetClassGemSprite(int classIndex, std::string_view style);

    Ptr<Sprite> GetWrestlerPortrait(std::string_view texture); // none when it isn't among the shared ones
    // The shared portrait, or one that is downloaded.
    void LoadWrestlerPortrait_R33(std::string_view texture, const Ref<Image>& image);
    static std::string GetODLWrestlerPortraitSpriteName(std::string_view texture) { return "UI/WrestlersPortrait/" + std::string(texture); }

    List<Ptr<Sprite>> RarityFrames; // by tier
};
