#include "engine/render/Renderer.h"

#include "engine/render/Atlas.h"
#include "engine/render/Figure.h"
#include "engine/render/PaintedMesh.h"
#include "engine/render/Sprite.h"
#include "engine/render/WorldMesh.h"

DESCRIBE(Renderer)
{
    LOOK("Helper");
    FIELDS(m_sortingLayer, m_sortingOrder, m_receivesShadows)
    FIELD(m_materials).Optional();
    HOLDS(m_painted)
}

static std::vector<Renderer*> running;

Renderer::Renderer() = default;
Renderer::~Renderer() = default;

const std::vector<Renderer*>& Renderer::Running() { return running; }

void Renderer::OnEnabled()
{
    running.push_back(this);
    GetObject().MarkChanged();
}

void Renderer::OnDisabled()
{
    std::erase(running, this);
    GetObject().MarkChanged();
}

void Renderer::MarkChanged()
{
    if (IsComponentRunning()) GetObject().MarkChanged();
}

void Renderer::SetSharedMaterials(List<Ptr<Material>> materials)
{
    m_materials = std::move(materials);
    m_ownsMaterials = false;
    MarkChanged();
}

const List<Ptr<Material>>& Renderer::GetMaterials()
{
    if (!std::exchange(m_ownsMaterials, true)) {
        for (Ptr<Material>& material : m_materials)
            if (material) material = material->Copy();
    }
    return m_materials;
}

Ptr<Material> Renderer::GetMaterial() { return GetMaterials().empty() ? nullptr : m_materials[0]; }

void Renderer::SetMaterials(List<Ptr<Material>> materials)
{
    m_materials = std::move(materials);
    m_ownsMaterials = true;
    MarkChanged();
}

void Renderer::SetSortingLayer(std::string_view layer)
{
    m_sortingLayer = layer;
    MarkChanged();
}

void Renderer::SetSortingOrder(int order)
{
    if (std::exchange(m_sortingOrder, order) != order) MarkChanged();
}

Color Renderer::GetTint() const { return m_materials.empty() || !m_materials[0] ? Color() : m_materials[0]->GetTint(); }

// ---- Meshes

static constexpr struct {
    Vector3 size;
    int vertices;
} kShapes[] = {
    {{1, 1, 1}, 515},            // sphere
    {{1, 2, 1}, 550},            // capsule
    {{1, 2, 1}, 88},             // cylinder
    {{1, 1, 1}, 24},             // cube
    {{10, 0, 10}, 121},          // plane
    {{1, 1, 0}, 4},              // quad
    {{0.9f, 1.85f, 0.6f}, 1000}, // person
};

Mesh::Mesh(Shape shape)
    : Asset(NameOf(shape)), shape(shape), bounds{{}, kShapes[int(shape)].size}, vertexCount(kShapes[int(shape)].vertices)
{
    if (shape == Shape::Person) bounds.center.y = bounds.size.y / 2; // stands on its origin
}

Ptr<Mesh> Mesh::Primitive(Shape shape)
{
    static Ptr<Mesh> made[std::size(kShapes)];
    Ptr<Mesh>& mesh = made[int(shape)];
    if (!mesh) mesh = New<Mesh>(shape);
    return mesh;
}

DESCRIBE(MeshFilter)
{
    LOOK("Helper");
    FIELD(m_mesh).Optional();
}

Ptr<Mesh> MeshFilter::GetMesh()
{
    if (m_mesh && !std::exchange(m_ownsMesh, true)) m_mesh = New<Mesh>(*m_mesh);
    return m_mesh;
}

void MeshFilter::SetMesh(Ptr<Mesh> mesh)
{
    m_mesh = std::move(mesh);
    m_ownsMesh = false;
    GetObject().MarkChanged();
}

DESCRIBE(MeshRenderer) {}

Ptr<Mesh> MeshRenderer::FindMesh() const
{
    Ref<MeshFilter> filter = GetComponent<MeshFilter>();
    Ptr<Mesh> mesh = filter ? filter->GetSharedMesh() : nullptr;
    return mesh ? mesh : Mesh::Primitive(Mesh::Shape::Cube);
}

Bounds MeshRenderer::GetLocalBounds() const { return FindMesh()->bounds; }

// The middle of a mesh's colours stands for all of them.
static Color Average(const List<Color>& colors)
{
    if (colors.empty()) return {};
    Color sum{0, 0, 0, 0};
    for (const Color& c : colors) sum = {sum.r + c.r, sum.g + c.g, sum.b + c.b, sum.a + c.a};
    return sum * (1 / float(colors.size()));
}

void MeshRenderer::Draw(WorldMesh& world) const
{
    Ptr<Mesh> mesh = FindMesh();
    const Matrix& place = GetTransform().GetMatrix();
    Color color = world.Lit(GetTint() * Average(mesh->colors));
    Bounds box = mesh->bounds;
    Ptr<Texture> texture = GetSharedMaterial() ? GetSharedMaterial()->GetTexture() : nullptr;
    CardArea picture = texture ? Atlas::Place(*texture) : Atlas::White();
    Vector3 center = place * box.center, low = place * (box.center - Vector3(0, box.size.y / 2, 0)),
            high = place * (box.center + Vector3(0, box.size.y / 2, 0));
    float width = GetBounds().size.x;
    switch (mesh->shape) {
    case Mesh::Shape::Plane:
        return world.AddQuad(picture, {place * box.Corner(0), place * box.Corner(4), place * box.Corner(5), place * box.Corner(1)}, color);
    case Mesh::Shape::Quad:
        return world.AddQuad(picture, {place * box.Corner(0), place * box.Corner(2), place * box.Corner(3), place * box.Corner(1)}, color);
    default: break;
    }
    // Whatever has a picture is shown by it.
    if (texture) return world.AddPicture(picture, center, Vector2(GetBounds().size), 0, color);
    switch (mesh->shape) {
    case Mesh::Shape::Sphere: return world.AddPicture(Atlas::Place(*Sprite::FindShape("Ball")), center, {width, width}, 0, color);
    case Mesh::Shape::Capsule:
    case Mesh::Shape::Cylinder: {
        Vector3 along = (high - low).Normalized() * (width / 2);
        return world.AddLimb(low + along, high - along, width, color);
    }
    default: return world.AddBox(box, place, color);
    }
}

DESCRIBE(SkinnedMeshRenderer) { FIELD(m_mesh).Optional(); }

SkinnedMeshRenderer::SkinnedMeshRenderer() : m_act(std::make_unique<FigureAct>()) {}
SkinnedMeshRenderer::~SkinnedMeshRenderer() = default;

void SkinnedMeshRenderer::SetMesh(Ptr<Mesh> mesh)
{
    m_mesh = std::move(mesh);
    MarkChanged();
}

Ptr<Mesh> SkinnedMeshRenderer::FindMesh() const { return m_mesh ? m_mesh : Mesh::Primitive(Mesh::Shape::Person); }

void SkinnedMeshRenderer::Draw(WorldMesh& world) const
{
    Ptr<Mesh> mesh = FindMesh();
    if (mesh->shape != Mesh::Shape::Person) return MeshRenderer::Draw(world);
    Color color = GetTint() == Color() ? Figure::ColorFor(GetObject()) : GetTint();
    Figure::Draw(world, mesh->bounds, GetTransform().GetMatrix(), color, m_act->GetPose());
}

void SkinnedMeshRenderer::OnAfterAnimation()
{
    if (FindMesh()->shape != Mesh::Shape::Person) return;
    m_act->Follow(*this);
    MarkChanged();
}

// ---- Sprites

DESCRIBE(SpriteRenderer)
{
    FIELDS(m_color)
    FIELD(m_sprite).Optional();
}

SpriteRenderer::SpriteRenderer() = default;
SpriteRenderer::~SpriteRenderer() = default;

void SpriteRenderer::SetSprite(Ptr<Sprite> sprite)
{
    m_sprite = std::move(sprite);
    MarkChanged();
}

void SpriteRenderer::SetColor(const Color& color)
{
    if (std::exchange(m_color, color) != color) MarkChanged();
}

Bounds SpriteRenderer::GetLocalBounds() const
{
    if (!m_sprite) return {};
    Rect rect = m_sprite->GetBounds();
    return {Vector3(rect.Center()), Vector3(rect.Size())};
}

void SpriteRenderer::Draw(WorldMesh& world) const
{
    if (!m_sprite) return;
    Bounds box = GetLocalBounds();
    const Matrix& place = GetTransform().GetMatrix();
    float scale = world.PixelsPerUnit(place * box.center) * GetBounds().size.x / std::max(m_sprite->GetRect().width, 1.0f);
    world.AddQuad(Atlas::Place(*m_sprite, 1, scale),
        {place * box.Corner(0), place * box.Corner(2), place * box.Corner(3), place * box.Corner(1)}, m_color * GetTint());
}
