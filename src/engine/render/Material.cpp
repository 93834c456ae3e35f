#include "engine/render/Material.h"

Ptr<Shader> Shader::Find(std::string_view name)
{
    static Map<std::string, Ptr<Shader>> found;
    if (name.empty()) return nullptr;
    if (const Ptr<Shader>* known = found.Find(name)) return *known;
    auto shader = New<Shader>(std::string(name));
    found.Set(std::string(name), shader);
    return shader;
}

void Material::SetShader(Ptr<Shader> shader)
{
    m_shader = std::move(shader);
    MarkChanged();
}

bool Material::HasProperty(std::string_view name) const
{
    return m_colors.Contains(name) || m_floats.Contains(name) || m_pictures.Contains(name);
}

Color Material::GetColor(std::string_view name) const { return m_colors.Get(name); }

void Material::SetColor(std::string_view name, const Color& color)
{
    m_colors.Set(std::string(name), color);
    MarkChanged();
}

float Material::GetFloat(std::string_view name) const { return m_floats.Get(name); }

void Material::SetFloat(std::string_view name, float value)
{
    m_floats.Set(std::string(name), value);
    MarkChanged();
}

Material::Picture& Material::PictureFor(std::string_view name)
{
    if (!m_pictures.Contains(name)) m_pictures.Set(std::string(name), {});
    MarkChanged();
    return m_pictures[name];
}

Ptr<Texture> Material::GetTexture(std::string_view name) const { return m_pictures.Get(name).texture; }
void Material::SetTexture(std::string_view name, Ptr<Texture> texture) { PictureFor(name).texture = std::move(texture); }
Vector2 Material::GetTextureOffset(std::string_view name) const { return m_pictures.Get(name).offset; }
void Material::SetTextureOffset(std::string_view name, Vector2 offset) { PictureFor(name).offset = offset; }
Vector2 Material::GetTextureScale(std::string_view name) const { return m_pictures.Get(name).scale; }
void Material::SetTextureScale(std::string_view name, Vector2 scale) { PictureFor(name).scale = scale; }

Color Material::GetTint() const
{
    for (std::string_view name : {"_Color", "_TintColor"})
        if (const Color* color = m_colors.Find(name)) return *color;
    return {};
}
