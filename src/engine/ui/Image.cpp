#include "engine/ui/Image.h"

#include "engine/render/Atlas.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(Image)
{
    FIELDS(m_type, m_keepsAspect, m_fillsCenter, m_fillAmount, m_fillMethod, m_fillOrigin, m_fillsClockwise)
    FIELD(m_sprite).Optional();
}

Image::Image() = default;
Image::~Image() = default;

// Sprite pixels for each canvas unit.
static float Density(const Image& image, const Sprite& sprite)
{
    Ref<Canvas> canvas = image.GetCanvas();
    return sprite.GetPixelsPerUnit() / (canvas ? canvas->GetReferencePixelsPerUnit() : 100);
}

static Vector2 NativeSize(const Image& image, const Sprite& sprite) { return sprite.GetRect().Size() / Density(image, sprite); }

static bool IsStretchable(Image::Type type) { return type == Image::Type::Sliced || type == Image::Type::Tiled; }

// A stretchable sprite asks for no more than its border.
static Vector2 PreferredSize(const Image& image)
{
    const Ptr<Sprite>& sprite = image.GetShownSprite();
    if (!sprite) return {};
    if (!IsStretchable(image.GetType())) return NativeSize(image, *sprite);
    const SpriteBorder& border = sprite->GetBorder();
    return Vector2{border.left + border.right, border.bottom + border.top} / Density(image, *sprite);
}

float Image::GetPreferredWidth() const { return PreferredSize(*this).x; }

float Image::GetPreferredHeight() const { return PreferredSize(*this).y; }

void Image::SetNativeSize()
{
    if (GetShownSprite()) GetRectTransform().SetSize(NativeSize(*this, *GetShownSprite()));
}

// Of a bar that is not full only `shown` is drawn.
static void AddSliced(QuadMesh& mesh, const CardArea& area, const Sprite& sprite, float density, const Rect& place, const Rect& shown,
    bool center, PaintColor color)
{
    SpriteBorder border = sprite.GetBorder();
    Vector2 size = sprite.GetRect().Size();
    // A rectangle too small for its borders shrinks them alike.
    float fit = std::min({1.0f, place.width * density / std::max(border.left + border.right, 1e-3f),
        place.height * density / std::max(border.bottom + border.top, 1e-3f)});
    float unit = fit / density;
    float xs[4] = {place.x, place.x + border.left * unit, place.Right() - border.right * unit, place.Right()};
    float ys[4] = {place.y, place.y + border.bottom * unit, place.Top() - border.top * unit, place.Top()};
    float us[4] = {0, border.left / size.x, 1 - border.right / size.x, 1};
    float vs[4] = {0, border.bottom / size.y, 1 - border.top / size.y, 1};
    for (int row = 0; row < 3; row++) {
        for (int column = 0; column < 3; column++) {
            const float left = std::max(xs[column], shown.x), right = std::min(xs[column + 1], shown.Right());
            const float bottom = std::max(ys[row], shown.y), top = std::min(ys[row + 1], shown.Top());
            if ((row == 1 && column == 1 && !center) || right <= left || top <= bottom) continue;
            const float uPerUnit = (us[column + 1] - us[column]) / (xs[column + 1] - xs[column]);
            const float vPerUnit = (vs[row + 1] - vs[row]) / (ys[row + 1] - ys[row]);
            mesh.Add(area, {left, bottom, right - left, top - bottom},
                {us[column] + (left - xs[column]) * uPerUnit, vs[row] + (bottom - ys[row]) * vPerUnit, (right - left) * uPerUnit,
                    (top - bottom) * vPerUnit},
                color);
        }
    }
}

namespace {

// A part of a circle: seen from `pivot`, a fraction of the rectangle, from one angle to another.
struct Sweep {
    Vector2 pivot;
    float from, to; // degrees, clockwise from the greater to the smaller
};

} // namespace

static Sweep SweepOf(Image::FillMethod method, int origin)
{
    static constexpr Sweep kQuarters[] = {{{0, 0}, 90, 0}, {{0, 1}, 0, -90}, {{1, 1}, 270, 180}, {{1, 0}, 180, 90}};
    static constexpr Sweep kHalves[] = {{{0.5f, 0}, 180, 0}, {{0, 0.5f}, 90, -90}, {{0.5f, 1}, 0, -180}, {{1, 0.5f}, 270, 90}};
    static constexpr float kStarts[] = {270, 360, 90, 180}; // bottom, right, top, left
    origin &= 3;
    if (method == Image::FillMethod::Radial90) return kQuarters[origin];
    if (method == Image::FillMethod::Radial180) return kHalves[origin];
    return {{0.5f, 0.5f}, kStarts[origin], kStarts[origin] - 360};
}

// Where a ray from the pivot leaves the unit square.
static Vector2 Leave(Vector2 pivot, float degrees)
{
    Vector2 way{std::cos(ToRadians(degrees)), std::sin(ToRadians(degrees))};
    float length = 1e9f;
    if (std::abs(way.x) > 1e-5f) length = std::min(length, ((way.x > 0 ? 1 : 0) - pivot.x) / way.x);
    if (std::abs(way.y) > 1e-5f) length = std::min(length, ((way.y > 0 ? 1 : 0) - pivot.y) / way.y);
    return pivot + way * std::max(length, 0.0f);
}

static void AddSector(
    QuadMesh& mesh, const CardArea& area, const Rect& place, const Sweep& sweep, float amount, bool clockwise, PaintColor color)
{
    float span = (sweep.from - sweep.to) * amount;
    float from = clockwise ? sweep.from : sweep.to + span, to = from - span;
    // The edge runs over the corners of the square that lie between.
    std::vector<std::pair<float, Vector2>> edge{{from, Leave(sweep.pivot, from)}, {to, Leave(sweep.pivot, to)}};
    for (Vector2 corner : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
        Vector2 way = corner - sweep.pivot;
        if (way.Length() < 1e-3f) continue;
        float degrees = ToDegrees(std::atan2(way.y, way.x));
        while (degrees < to) degrees += 360;
        if (degrees > to && degrees < from) edge.push_back({degrees, corner});
    }
    std::sort(edge.begin(), edge.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
    auto vertex = [&](Vector2 at) { return MeshVertex{{place.x + at.x * place.width, place.y + at.y * place.height}, color, area.At(at)}; };
    for (size_t i = 1; i < edge.size(); i++) {
        MeshVertex last = vertex(edge[i].second);
        mesh.Add(area.page, {vertex(sweep.pivot), vertex(edge[i - 1].second), last, last});
    }
}

// What a bar shows of its unit square.
static Rect FilledPart(const Image& image)
{
    const float filled = image.GetFillAmount(), amount = filled > 0 ? std::min(filled, 1.0f) : 0; // 0 of 0 is no number
    const float start = image.GetFillOrigin() ? 1 - amount : 0;
    return image.GetFillMethod() == Image::FillMethod::Horizontal ? Rect{start, 0, amount, 1} : Rect{0, start, 1, amount};
}

static Rect Within(const Rect& place, const Rect& part)
{
    return {place.x + part.x * place.width, place.y + part.y * place.height, part.width * place.width, part.height * place.height};
}

static void AddFilled(QuadMesh& mesh, const CardArea& area, const Rect& place, const Image& image)
{
    const float amount = image.GetFillAmount();
    const Image::FillMethod method = image.GetFillMethod();
    const PaintColor color = image.GetColor();
    if (!(amount > 0)) return; // also for 0 of 0, which is no number
    if (amount >= 1) return mesh.Add(area, place, color);
    if (method > Image::FillMethod::Vertical)
        return AddSector(mesh, area, place, SweepOf(method, image.GetFillOrigin()), amount, image.FillsClockwise(), color);

    const Rect part = FilledPart(image);
    mesh.Add(area, Within(place, part), part, color);
}

// The largest rectangle of that shape within the place; the pivot says where it stands.
static Rect FitInto(const Rect& place, Vector2 shape, Vector2 pivot)
{
    if (place.width <= 0 || place.height <= 0) return place;
    const Vector2 size = shape * std::min(place.width / std::max(shape.x, 1e-3f), place.height / std::max(shape.y, 1e-3f));
    const Vector2 spare = place.Size() - size;
    return {place.x + spare.x * pivot.x, place.y + spare.y * pivot.y, size.x, size.y};
}

// Bars keep their round ends, however long they are.
static bool KeepsBorder(const Image& image, const Sprite& sprite)
{
    const bool isBar = image.GetType() == Image::Type::Filled && image.GetFillMethod() <= Image::FillMethod::Vertical;
    return sprite.HasBorder() && (image.GetType() == Image::Type::Sliced || (isBar && !image.KeepsAspect()));
}

// Canvas units for each pixel of the sprite, as it is drawn in this place.
static float UnitsPerPixel(const Image& image, const Sprite& sprite, const Rect& place)
{
    if (IsStretchable(image.GetType()) || KeepsBorder(image, sprite)) return 1 / Density(image, sprite);
    const Vector2 size = sprite.GetRect().Size();
    return std::max(place.width / std::max(size.x, 1.0f), place.height / std::max(size.y, 1.0f));
}

// A fade needs no picture.
static bool AddFade(QuadMesh& mesh, const Sprite& sprite, const Rect& place, const Color& color)
{
    const bool isSolidAbove = sprite.GetName() == "Shapes/FadeDown";
    if (!isSolidAbove && sprite.GetName() != "Shapes/FadeUp") return false;
    const CardArea white = Atlas::White();
    const PaintColor above = color.WithAlpha(isSolidAbove ? color.a : 0), below = color.WithAlpha(isSolidAbove ? 0 : color.a);
    mesh.Add(white.page, {{{place.x, place.y}, below, white.min}, {{place.x, place.Top()}, above, white.min},
                             {{place.Right(), place.Top()}, above, white.min}, {{place.Right(), place.y}, below, white.min}});
    return true;
}

void Image::Populate(QuadMesh& mesh) const
{
    Rect place = GetRectTransform().GetRect();
    CardArea area = Atlas::White();
    if (const Ptr<Sprite>& sprite = GetShownSprite()) {
        area = Atlas::Place(*sprite, GetSaturation(), UnitsPerPixel(*this, *sprite, place) * mesh.pixelsPerUnit);
        mesh.fitsScale = true;
        if (KeepsBorder(*this, *sprite)) {
            const Rect shown = m_type == Type::Filled ? Within(place, FilledPart(*this)) : place;
            return AddSliced(mesh, area, *sprite, Density(*this, *sprite), place, shown, m_fillsCenter, GetColor());
        }
        if (m_type == Type::Tiled) {
            const Vector2 tile = NativeSize(*this, *sprite);
            const Rect copies{0, 0, place.width / std::max(tile.x, 1e-3f), place.height / std::max(tile.y, 1e-3f)};
            return mesh.AddRepeated(area, place, copies, GetColor());
        }
        if (m_keepsAspect) place = FitInto(place, sprite->GetRect().Size(), GetRectTransform().GetPivot());
    }
    if (m_type == Type::Simple && GetShownSprite() && AddFade(mesh, *GetShownSprite(), place, GetColor())) return;
    if (m_type == Type::Filled) AddFilled(mesh, area, place, *this);
    else mesh.Add(area, place, GetColor());
}
