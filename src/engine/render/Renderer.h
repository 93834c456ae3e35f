#pragma once
#include "engine/core/Bounds.h"
#include "engine/render/Material.h"
#include "engine/scene/Transform.h"

#include <memory>

struct PaintedMesh;
class FigureAct;
class Sprite;
struct WorldMesh;

// Makes an object of the world visible to cameras. There are no real 3D surfaces: each kind draws a simple figure of its
// bounds, in the colour and with the picture of its material. Below a canvas it is drawn as a part of that.
class Renderer : public Component {
    COMPONENT(Renderer, Component)
public:
    Renderer();
    ~Renderer() override;

    // The shared ones belong to everybody who uses them. Asking for the own ones makes copies for this object first.
    const List<Ptr<Material>>& GetSharedMaterials() const { return m_materials; }
    Ptr<Material> GetSharedMaterial() const { return m_materials.empty() ? nullptr : m_materials[0]; }
    void SetSharedMaterials(List<Ptr<Material>> materials);
    void SetSharedMaterial(Ptr<Material> material) { SetSharedMaterials({std::move(material)}); }
    const List<Ptr<Material>>& GetMaterials();
    Ptr<Material> GetMaterial();
    void SetMaterials(List<Ptr<Material>> materials);
    void SetMaterial(Ptr<Material> material) { SetMaterials({std::move(material)}); }

    const std::string& GetSortingLayer() const { return m_sortingLayer; }
    void SetSortingLayer(std::string_view layer);
    int GetSortingOrder() const { return m_sortingOrder; }
    void SetSortingOrder(int order);
    void SetReceivesShadows(bool receives) { m_receivesShadows = receives; }

    Bounds GetBounds() const { return GetLocalBounds().MovedBy(GetTransform().GetMatrix()); } // in the world
    virtual Bounds GetLocalBounds() const { return {{}, {1, 1, 1}}; }

    static const std::vector<Renderer*>& Running();

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    virtual void Draw(WorldMesh& mesh) const = 0;
    void MarkChanged();
    Color GetTint() const; // of the first material

private:
    friend class Drawing;

    List<Ptr<Material>> m_materials;
    bool m_ownsMaterials = false;
    std::string m_sortingLayer = "Default";
    int m_sortingOrder = 0;
    bool m_receivesShadows = true;
    std::unique_ptr<PaintedMesh> m_painted; // below a canvas: what was drawn last
};

// The surface of an object, as far as the game asks for it: its size, its simple shape and a colour for each corner.
class Mesh : public Asset {
public:
    ENUM_IN_CLASS(Shape, Sphere = 0, Capsule, Cylinder, Cube, Plane, Quad, Person)

    explicit Mesh(Shape shape = Shape::Cube);
    static Ptr<Mesh> Primitive(Shape shape); // one for all

    Shape shape;
    Bounds bounds;
    List<Color> colors; // empty, or one for each of `vertexCount`
    int vertexCount;
};

// Holds the mesh that a MeshRenderer on the same object draws.
class MeshFilter : public Component {
    COMPONENT(MeshFilter, Component)
public:
    Ptr<Mesh> GetMesh(); // a copy of its own, made when first asked for
    const Ptr<Mesh>& GetSharedMesh() const { return m_mesh; }
    void SetMesh(Ptr<Mesh> mesh);

private:
    Ptr<Mesh> m_mesh;
    bool m_ownsMesh = false;
};

class MeshRenderer : public Renderer {
    COMPONENT(MeshRenderer, Renderer)
public:
    Bounds GetLocalBounds() const override;

protected:
    void Draw(WorldMesh& mesh) const override;
    virtual Ptr<Mesh> FindMesh() const;
};

// Draws a model that moves with its bones: a person of its bounds, who does what the animator above is playing.
class SkinnedMeshRenderer : public MeshRenderer {
    COMPONENT(SkinnedMeshRenderer, MeshRenderer)
public:
    SkinnedMeshRenderer();
    ~SkinnedMeshRenderer() override;

    const Ptr<Mesh>& GetSharedMesh() const { return m_mesh; }
    void SetMesh(Ptr<Mesh> mesh);

    void OnAfterAnimation() override;

protected:
    void Draw(WorldMesh& mesh) const override;
    Ptr<Mesh> FindMesh() const override;

private:
    Ptr<Mesh> m_mesh;
    std::unique_ptr<FigureAct> m_act;
};

class SpriteRenderer : public Renderer {
    COMPONENT(SpriteRenderer, Renderer)
public:
    SpriteRenderer();
    ~SpriteRenderer() override;

    const Ptr<Sprite>& GetSprite() const { return m_sprite; }
    void SetSprite(Ptr<Sprite> sprite);
    const Color& GetColor() const { return m_color; }
    void SetColor(const Color& color);
    Bounds GetLocalBounds() const override;

protected:
    void Draw(WorldMesh& mesh) const override;

private:
    Ptr<Sprite> m_sprite;
    Color m_color;
};
