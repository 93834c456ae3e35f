#include "engine/render/Sprite.h"

Sprite::Sprite(Ptr<Texture> texture, std::string name)
    : Asset(std::move(name)),
      m_texture(std::move(texture)),
      m_rect{0, 0, float(m_texture->GetWidth()), float(m_texture->GetHeight())},
      m_pivot{0.5f, 0.5f},
      m_pixelsPerUnit(100)
{
}

Sprite::Sprite(Ptr<Texture> texture, Rect part, Vector2 pivot, float pixelsPerUnit, SpriteBorder border)
    : m_texture(std::move(texture)), m_rect(part), m_pivot(pivot), m_pixelsPerUnit(pixelsPerUnit), m_border(border)
{
}

Rect Sprite::GetBounds() const
{
    Vector2 size = m_rect.Size() / m_pixelsPerUnit;
    return {-size.x * m_pivot.x, -size.y * m_pivot.y, size.x, size.y};
}
