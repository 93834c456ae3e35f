#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

#include <vector>

struct QuadMesh;

struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;
    constexpr bool operator==(const Vector4&) const = default;
};

// A corner of a graphic's mesh with all that a shader may be told.
struct UIVertex {
    Vector3 position, normal;
    Vector4 tangent;
    Color color;
    Vector4 uv0, uv1, uv2, uv3;
};

// Changes the mesh of the graphics on its object before it is drawn.
class MeshEffect : public Component {
    COMPONENT(MeshEffect, Component)
public:
    // Gets the mesh as triangles, three corners each, and may replace them.
    // Triangles whose corners have a tangent are drawn with an outline: the tangent holds the texture coordinates before
    // they were enlarged (left, bottom, right, top), the normal the outline's red, green and blue, position.z its opacity.
    virtual void ModifyMesh(std::vector<UIVertex>& triangles) {}
    // The same on the quads that are drawn; cheaper, for effects that need no more.
    virtual void ModifyQuads(QuadMesh& mesh);

    void OnEnabled() override { MarkChanged(); }
    void OnDisabled() override { MarkChanged(); }

protected:
    void MarkChanged(); // after a change of the effect's fields
};

// A copy behind the graphic, moved by the distance.
class Shadow : public MeshEffect {
    COMPONENT(Shadow, MeshEffect)
public:
    const Color& GetEffectColor() const { return m_effectColor; }
    void SetEffectColor(const Color& color);
    Vector2 GetEffectDistance() const { return m_effectDistance; }
    void SetEffectDistance(Vector2 distance);
    void ModifyQuads(QuadMesh& mesh) override;

protected:
    Color m_effectColor{0, 0, 0, 0.5f};
    Vector2 m_effectDistance{1, -1};
};

// A line around the graphic, as wide as the distance.
class Outline : public Shadow {
    COMPONENT(Outline, Shadow)
public:
    void ModifyQuads(QuadMesh& mesh) override;
};

// Takes the colour out of the graphic: 0 leaves it, 1 turns it grey.
class GreyOut : public MeshEffect {
    COMPONENT(GreyOut, MeshEffect)
public:
    float GetFactor() const { return m_factor; }
    void SetFactor(float factor);

    void ModifyQuads(QuadMesh& mesh) override {} // the graphic asks for the factor itself

private:
    float m_factor = 1;
};

// A band of light across the graphic. Its place runs from 0, before the left edge, to 1, behind the right one.
class Shine : public MeshEffect {
    COMPONENT(Shine, MeshEffect)
public:
    float GetPlace() const { return m_place; }
    void SetPlace(float place);
    float GetWidth() const { return m_width; } // a fraction of the graphic's
    void SetWidth(float width);
    void ModifyQuads(QuadMesh& mesh) override;

private:
    float m_place = 0, m_width = 0.25f, m_brightness = 0.6f;
};
