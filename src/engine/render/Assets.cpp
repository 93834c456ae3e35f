#include "engine/assets/Content.h"
#include "engine/render/Font.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"

// How pictures and fonts are made of what the game ships.

static Ptr<Asset> MakeTexture(std::string_view path)
{
    std::string bytes;
    for (std::string_view extension : {".png", ".jpg"}) {
        if (Content::Read(path, extension, bytes)) return Texture::Decode(bytes, std::string(path));
    }
    return nullptr;
}

static Ptr<Asset> MakeSprite(std::string_view path)
{
    if (Ptr<Sprite> shape = Sprite::FindShape(path)) return shape;
    Ptr<Texture> texture = As<Texture>(Content::Find("Texture", path));
    return texture ? New<Sprite>(texture, std::string(path)) : nullptr;
}

static Ptr<Asset> FindFont(std::string_view path) { return Font::Find(path.substr(path.rfind('/') + 1)); }

static Ptr<Asset> FindMissingSprite()
{
    static const Ptr<Sprite> sprite = New<Sprite>(Texture::Missing(), "missing");
    return sprite;
}

// Materials are made by the game; a template names one to share it.
static Ptr<Asset> MakeMaterial(std::string_view path) { return New<Material>(std::string(path)); }

static const bool s_known = Content::AddKind("Texture", MakeTexture) && Content::AddKind("Sprite", MakeSprite) &&
                            Content::AddKind("Font", FindFont) && Content::AddKind("Material", MakeMaterial);
static const bool s_standInsKnown = Content::AddStandIn("Texture", []() -> Ptr<Asset> { return Texture::Missing(); }) &&
                                    Content::AddStandIn("Sprite", FindMissingSprite) &&
                                    Content::AddStandIn("Font", []() -> Ptr<Asset> { return Font::Default(); });
