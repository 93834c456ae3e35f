#include "engine/assets/Content.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/render/Font.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"

#include <charconv>

// How pictures and fonts are made of what the game ships.

// The whole number that an attribute of the picture's first element gives; 0 without one.
static int ReadSide(std::string_view element, std::string_view attribute)
{
    const size_t begin = element.find(attribute);
    int side = 0;
    if (begin == element.npos) return 0;
    const char* const end = element.data() + element.size();
    const auto [rest, error] = std::from_chars(element.data() + begin + attribute.size(), end, side);
    return error == std::errc() && rest < end && *rest == '"' && side <= 8192 ? std::max(0, side) : 0;
}

static Ptr<Texture> DecodeDrawing(std::string bytes, std::string name)
{
    std::string_view element = bytes;
    element.remove_prefix(std::min(element.find("<svg"), element.size()));
    element = element.substr(0, element.find('>'));
    const int width = ReadSide(element, " width=\""), height = ReadSide(element, " height=\"");
    if (width == 0 || height == 0) return Texture::Decode(bytes, std::move(name));
    auto texture = Texture::MakeAhead(width, height, [bytes = std::move(bytes), name, width, height] {
        const Ptr<Texture> drawn = Texture::Decode(bytes, name);
        const bool isAsExpected = drawn && drawn->GetWidth() == width && drawn->GetHeight() == height;
        return isAsExpected ? drawn->GetPixels() : std::vector<uint32_t>(size_t(width) * size_t(height));
    });
    texture->SetName(std::move(name));
    return texture;
}

// Pictures that the game draws of shapes, by the paths that tables ask for: "UI/Currency/Coins": "Ball#F5A623+Coin". An entry
// "UI/Skins/" stands for all that begin so, one "UI/Logo" for its variants "UI/Logo_A", too; what has a path itself is the picture of
// that path.
static Ptr<Texture> DrawPicture(std::string_view path)
{
    static const Value drawings = [] {
        std::string text;
        return Content::Read("drawings", ".json", text) ? Json::Parse(text) : Value();
    }();
    for (std::string_view key = path; !key.empty() && !drawings.IsNull();) {
        if (const Value* drawing = drawings.Find(key)) {
            const std::string look = drawing->To<std::string>();
            if (std::string bytes; look.find('/') != look.npos && Content::Read(look, ".svg", bytes)) // another picture shows it
                return DecodeDrawing(std::move(bytes), std::string(path));
            const Ptr<Sprite> shape = Sprite::FindShape(look + "*3", /*keepsMixed=*/false); // details show them large
            if (!shape) return nullptr;
            const Ptr<Texture>& drawn = shape->GetTexture();
            return Texture::MakeLater(drawn->GetWidth(), drawn->GetHeight(), [drawn] { return drawn->GetPixels(); });
        }
        if (key.size() > 2 && key[key.size() - 2] == '_') {
            key.remove_suffix(2);
            continue;
        }
        if (key.ends_with('/')) key.remove_suffix(1);
        key = key.substr(0, key.rfind('/') + 1); // npos + 1: nothing is left
    }
    return nullptr;
}

static Ptr<Asset> MakeTexture(std::string_view path)
{
    // A weaker device or a small window asks for "UI/Currency/low_Coins"; what is drawn suits them all.
    const std::string usual = ReplaceAll(ReplaceAll(path, "/low_", "/"), "/mhirez_", "/");
    std::string bytes;
    for (const std::string_view name : {path, std::string_view(usual)})
        for (const std::string_view extension : {".png", ".jpg", ".svg"})
            if (Content::Read(name, extension, bytes))
                return extension == ".svg" ? DecodeDrawing(std::move(bytes), std::string(path)) : Texture::Decode(bytes, std::string(path));
    const Ptr<Texture> drawn = DrawPicture(usual);
    if (drawn) drawn->SetName(std::string(path));
    return drawn;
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

// A template names a material to share it. A file may say what it begins with: {"_MainTex": "Map/All/Dot", "_Color": "#FFFFFF"}.
static Ptr<Asset> MakeMaterial(std::string_view path)
{
    auto material = New<Material>(std::string(path));
    std::string text;
    if (!Content::Read(path, ".json", text)) return material;
    for (const auto& [name, value] : Json::Parse(text).Map()) {
        Color color;
        if (Color::TryParse(value.Text(), color)) material->SetColor(name, color);
        else material->SetTexture(name, As<Texture>(Content::Find("Texture", value.Text())));
    }
    return material;
}

static const bool s_known = Content::AddKind("Texture", MakeTexture) && Content::AddKind("Sprite", MakeSprite) &&
                            Content::AddKind("Font", FindFont) && Content::AddKind("Material", MakeMaterial);
static const bool s_standInsKnown = Content::AddStandIn("Texture", []() -> Ptr<Asset> { return Texture::Missing(); }) &&
                                    Content::AddStandIn("Sprite", FindMissingSprite) &&
                                    Content::AddStandIn("Font", []() -> Ptr<Asset> { return Font::Default(); });
