#pragma once
#include "engine/render/Texture.h"

// How much of each side keeps its size when a sprite is stretched, in pixels.
struct SpriteBorder {
    float left = 0, bottom = 0, right = 0, top = 0;
    bool operator==(const SpriteBorder&) const = default;
};

// A picture, or a part of one, to be shown. Two sprites are the same only if they are one object.
class Sprite : public Asset {
public:
    // Whether its mesh may leave out the transparent margins. Both look the same, and here both are drawn as a rectangle.
    enum class MeshType { FullRect, Tight };

    // The whole texture, the pivot in its centre, 100 pixels per unit.
    explicit Sprite(Ptr<Texture> texture, std::string name = {});
    Sprite(Ptr<Texture> texture, Rect part, Vector2 pivot = {0.5f, 0.5f}, float pixelsPerUnit = 100, SpriteBorder border = {});

    // Shapes that the game draws itself, so that a screen without art has panels, buttons and icons. They are white and
    // take the colour of their image; "Shapes/Gem#E5484D" has one itself, "Shapes/Ball#4A5D88+Coin" is one upon
    // the other. "Shapes/Panel" and the other names stand in Shapes.cpp. None for unknown names. They are kept for good;
    // without `keepsMixed` only the plain white ones are.
    static Ptr<Sprite> FindShape(std::string_view name, bool keepsMixed = true);

    const Ptr<Texture>& GetTexture() const { return m_texture; }
    const Rect& GetRect() const { return m_rect; } // pixels of the texture, from its lower left corner
    Vector2 GetPivot() const { return m_pivot; }   // fraction of the rectangle
    float GetPixelsPerUnit() const { return m_pixelsPerUnit; }
    const SpriteBorder& GetBorder() const { return m_border; }
    bool HasBorder() const { return m_border != SpriteBorder(); }
    Rect GetBounds() const; // units around the pivot
    MeshType GetMeshType() const { return m_meshType; }
    void SetMeshType(MeshType type) { m_meshType = type; }

private:
    Ptr<Texture> m_texture;
    Rect m_rect;
    Vector2 m_pivot;
    float m_pixelsPerUnit;
    SpriteBorder m_border;
    MeshType m_meshType = MeshType::FullRect;
};
