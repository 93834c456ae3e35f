#pragma once
#include "engine/core/Map.h"
#include "engine/render/Texture.h"

// The programs of the graphics card have no equal here; what the game sees of one is its name.
class Shader : public Asset {
public:
    using Asset::Asset;
    static Ptr<Shader> Find(std::string_view name); // none for an empty name
};

// How a surface looks: named colours, numbers and textures. Drawing uses "_Color" or "_TintColor" and "_MainTex".
class Material : public Asset {
public:
    explicit Material(std::string name = {}, Ptr<Shader> shader = nullptr) : Asset(std::move(name)), m_shader(std::move(shader)) {}
    Ptr<Material> Copy() const { return New<Material>(*this); }

    const Ptr<Shader>& GetShader() const { return m_shader; }
    void SetShader(Ptr<Shader> shader);

    bool HasProperty(std::string_view name) const;
    Color GetColor(std::string_view name = "_Color") const; // white when never set
    void SetColor(std::string_view name, const Color& color);
    void SetColor(const Color& color) { SetColor("_Color", color); }
    float GetFloat(std::string_view name) const; // 0 when never set
    void SetFloat(std::string_view name, float value);
    Ptr<Texture> GetTexture(std::string_view name = "_MainTex") const;
    void SetTexture(std::string_view name, Ptr<Texture> texture);
    Vector2 GetTextureOffset(std::string_view name = "_MainTex") const;
    void SetTextureOffset(std::string_view name, Vector2 offset);
    Vector2 GetTextureScale(std::string_view name = "_MainTex") const; // (1, 1) when never set
    void SetTextureScale(std::string_view name, Vector2 scale);

    Color GetTint() const; // what is shown with it is multiplied by this
    // Drawing looks again after a change: of this one, and of any.
    uint32_t GetVersion() const { return m_version; }
    static uint32_t Changes() { return s_changes; }

private:
    struct Picture {
        Ptr<Texture> texture;
        Vector2 offset, scale{1, 1};
    };
    Picture& PictureFor(std::string_view name);
    void MarkChanged() { m_version = ++s_changes; }

    Ptr<Shader> m_shader;
    Map<std::string, Color> m_colors;
    Map<std::string, float> m_floats;
    Map<std::string, Picture> m_pictures;
    uint32_t m_version = 0;
    static inline uint32_t s_changes = 0;
};
