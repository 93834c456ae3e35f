#include "sdk/canvas/SchemaRenderApi.h"

#include "engine/assets/Resources.h"
#include "engine/core/Task.h"
#include "engine/input/EventSystem.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/App.h"
#include "engine/system/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/assets/AssetsApi.h"
#include "sdk/canvas/Schema.h"
#include "sdk/core/NorvaneSdkPackage.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/NorvanePlatform.h"

static constexpr char kCanvas[] = "TessaroCanvas";
static Ref<SceneObject> s_canvas;

static SceneObject& GetCanvas()
{
    constexpr int kOrder = 1000; // in front of the game
    if (s_canvas) return *s_canvas;
    s_canvas = &SceneObject::MakeUI(kCanvas);
    Canvas& canvas = s_canvas->AddComponent<Canvas>();
    canvas.SetSortingLayer("UI Menus"); // also before lessons, which go on below
    canvas.SetSortingOrder(kOrder);
    CanvasScaler& scaler = s_canvas->AddComponent<CanvasScaler>();
    scaler.scaleMode = CanvasScaler::ScaleMode::ScaleWithScreenSize;
    scaler.referenceResolution = {720, 1280};
    scaler.match = 0.5f;
    s_canvas->AddComponent<CanvasRayCaster>();
    SchemaRenderApi::onCanvas(s_canvas);
    return *s_canvas;
}

void SchemaRenderApi::CloseCanvas()
{
    if (s_canvas) DestroySoon(s_canvas.get());
    s_canvas = nullptr;
}

static RectTransform& PlaceOf(SceneObject& object) { return static_cast<RectTransform&>(object.GetTransform()); }

static SceneObject& MakeChild(const std::string& name, SceneObject& parent)
{
    SceneObject& child = SceneObject::MakeUI(name, &parent);
    PlaceOf(child).Stretch();
    return child;
}

// ---- Elements

static void TrackUI(const Schema& schema, const char* interaction, const std::string& object)
{
    AnalyticsPackage::Events().TrackUI({.screenId = schema.id,
        .screenName = schema.id,
        .screenType = "pop-up",
        .screenCategory = "CanvasPackage",
        .screenSubcategory = schema.context,
        .interactionType = interaction,
        .interactionObject = object});
}

static void Draw(const Ptr<Schema>& schema, const SchemaElement& element, SceneObject& parent)
{
    using Kind = SchemaElement::Kind;
    static constexpr const char* kNames[] = {"Background", "Image", "Text", "Button", "HorizontalLayout"};
    SceneObject& object = MakeChild(kNames[int(element.kind)], parent);
    RectTransform& place = PlaceOf(object);
    if (element.anchorMin) place.SetAnchors(*element.anchorMin, *element.anchorMax);
    if (element.kind == Kind::Button) place.SetOffsets({}, element.size);
    else place.SetOffsets({}, {});
    if (element.pivot) place.SetPivot(*element.pivot); // last: a button hangs on the place that its size has given it

    switch (element.kind) {
    case Kind::Background:
        if (Image& image = object.AddComponent<Image>(); element.color) image.SetColor(*element.color);
        object.SetAsFirstSibling(); // behind the others
        break;
    case Kind::Image: {
        Image& image = object.AddComponent<Image>();
        image.SetKeepsAspect(element.flag);
        image.SetSprite(NorvaneServiceFactory::GetService<AssetsApi>()->GetSprite(element.text));
        break;
    }
    case Kind::Text: {
        Text& text = object.AddComponent<Text>();
        text.SetText(element.text);
        text.SetFitted(true);
        text.SetMinSize(int(element.size.x));
        text.SetMaxSize(int(element.size.y));
        text.SetAlignment(TextAnchor::MiddleCenter);
        text.SetColor(*element.color);
        text.SetCatchesTouches(false);
        break;
    }
    case Kind::Button: {
        Image& image = object.AddComponent<Image>();
        Button& button = object.AddComponent<Button>();
        image.SetKeepsAspect(element.flag);
        const std::string look = element.flag ? "Art/Notes/Close" : "Art/Notes/Button"; // the game's; plain without
        if (const Ptr<Sprite> sprite = Resources::Load<Sprite>(look)) {
            image.SetSprite(sprite);
            button.look = ControlLook::Sprites;
            button.sprites.pressed = Resources::Load<Sprite>(look + "Pressed");
        }
        const std::string pressed = schema->id + (element.flag ? "-CloseButton-" : "-GenericButton-") + element.id;
        button.clicked += [schema, pressed, action = element.text] {
            SchemaRenderApi::CloseCanvas();
            TrackUI(*schema, "tap", pressed);
            if (!action.empty()) NorvanePlatform::Instance()->HandleNativeOpenUrl(action);
        };
        break;
    }
    case Kind::HorizontalLayout: {
        HorizontalLayoutGroup& row = object.AddComponent<HorizontalLayoutGroup>();
        row.SetAlignment(TextAnchor::MiddleCenter);
        if (element.padding.size() == 4) row.SetPadding({element.padding[0], element.padding[1], element.padding[2], element.padding[3]});
        row.SetSpacing(float(element.spacing));
        row.SetControlsWidth(element.controlsWidth);
        row.SetControlsHeight(element.controlsHeight);
        row.SetExpandsWidth(element.expandsWidth);
        row.SetExpandsHeight(element.expandsHeight);
        break;
    }
    }
    for (const SchemaElement& child : element.elements) Draw(schema, child, object);
}

static void Draw(const Ptr<Schema>& schema)
{
    SceneObject& container = MakeChild(schema->id, GetCanvas());
    SceneObject& safe = MakeChild(schema->id + "SafeArea", container);
    const Rect area = Device::SafeArea();
    const Vector2 screen{float(Device::ScreenWidth()), float(Device::ScreenHeight())};
    PlaceOf(safe).SetAnchors({area.x / screen.x, area.y / screen.y}, {(area.x + area.width) / screen.x, (area.y + area.height) / screen.y});
    PlaceOf(safe).SetOffsets({}, {});
    for (const SchemaElement& element : schema->elements)
        Draw(schema, element, element.kind == SchemaElement::Kind::Background ? container : safe);
    TrackUI(*schema, "load", schema->id);
}

// ---- Pictures first

static Task<> FetchAndDraw(Ptr<Schema> schema)
{
    const auto assets = NorvaneServiceFactory::GetService<AssetsApi>();
    const Ref<Scene> scene = &SceneManager::GetActive();
    for (const Schema::Resource& resource : schema->resources)
        if (!assets->ExistsAsset(resource.key) && (co_await assets->DownloadAsset(resource.address)).empty())
            co_return;       // the next time, perhaps
    if (scene) Draw(schema); // what the home had to say does not cover a match
}

void SchemaRenderApi::Render(const std::string& id, const std::string& schema)
{
    FetchAndDraw(New<Schema>(Schema::Read(id, schema))).OwnedBy(NorvanePlatform::Instance().get());
}

namespace {
class CanvasPackage : public GenericSdkPackageSetup {
public:
    CanvasPackage() : GenericSdkPackageSetup({40, "com.norvane.sdk.canvas", "canvas", "1.0.0"}) {}
    void Init() override {}
};
}

static const bool s_registered = App::onRegister.Add([] { NorvaneSdkPackageSetupRepository::RegisterPackage(New<CanvasPackage>()); });
