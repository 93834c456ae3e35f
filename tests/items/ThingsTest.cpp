// All that players collect, side by side. SCREENSHOTS=folder ./test Things leaves things.png there, to be looked at.
#include "app/assets/ZQXResourceManager.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/App.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "gacha/GrabBagData.h"
#include "items/CurrencyData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TokenData.h"
#include "tests/support/OneGame.h"
#include "tests/support/Picture.h"

#include <map>

struct Thing {
    std::string name, picture;
};

class ThingsTest : public OneGame<> {
public:
    static Ptr<Sprite> PictureOf(const Thing& thing) { return ZQXResourceManager::LoadResource<Sprite>(thing.picture); }
    // A bag and what opens it may look alike, so each table is a group of its own.
    static List<List<Thing>> All()
    {
        List<List<Thing>> groups(4);
        for (const Ptr<CurrencyData>& row : CurrencyDataManager::Instance().GetDatabase())
            if (!row->IconTexture.empty()) groups[0].Add({row->CurrencyName(), row->IconTexture});
        for (const Ptr<TokenData>& row : TokenDataManager::Instance().GetDatabase())
            groups[1].Add({ZQXLocalization::Get(row->Name), row->TokenTexture});
        for (const Ptr<PosterData>& row : PosterDataManager::Instance().GetDatabase())
            if (row->IsTPPoster()) groups[2].Add({ZQXLocalization::Get(row->Name()), row->PosterTexture()});
        for (const Ptr<GrabBagData>& row : GrabBagDataManager::Instance().GetDatabase())
            groups[3].Add({ZQXLocalization::Get(row->DisplayName), row->BagTextureStore.empty() ? row->BagTexture : row->BagTextureStore});
        return groups;
    }
    // Large and small, with their names.
    void Show(const List<List<Thing>>& groups)
    {
        constexpr int columns = 12;
        constexpr float width = 112, height = 122;
        int rows = 0;
        for (const List<Thing>& group : groups) rows += (group.Count() + columns - 1) / columns;
        App::SetSize(int(width * columns), int(height) * rows);
        SceneObject& wall = SceneObject::MakeUI("Things");
        Canvas& canvas = wall.AddComponent<Canvas>();
        canvas.SetSortingLayer("UI Menus");
        canvas.SetSortingOrder(500);
        wall.AddComponent<Image>().SetColor(Color::FromBytes(0x25, 0x32, 0x4D));
        int row = 0;
        for (const List<Thing>& group : groups) {
            for (int i = 0; i < group.Count(); ++i) {
                const float left = float(i % columns) * width, top = float(row + i / columns) * height;
                for (const auto& [x, side] : {std::pair(6.0f, 72.0f), std::pair(82.0f, 24.0f)})
                    Add(wall, {left + x, top + 80 - side, side, side}).AddComponent<Image>().SetSprite(PictureOf(group[i]));
                Text& name = Add(wall, {left + 2, top + 84, width - 4, 34}).AddComponent<Text>();
                name.SetFontSize(13);
                name.SetAlignment(TextAnchor::UpperCenter);
                name.SetText(group[i].name);
            }
            row += (group.Count() + columns - 1) / columns;
        }
        game.Run(1);
        KeepPicture("things");
        DestroyNow(&wall);
        App::SetSize(540, 960);
    }

private:
    static SceneObject& Add(SceneObject& wall, Rect place)
    {
        SceneObject& object = SceneObject::MakeUI("Thing", &wall);
        RectTransform& rect = object.GetRectTransform();
        rect.SetAnchors({0, 1}, {0, 1});
        rect.SetPivot({0, 1});
        rect.SetAnchoredPosition({place.x, -place.y});
        rect.SetSize({place.width, place.height});
        return object;
    }
};

TEST_F(ThingsTest, EachIsKnownByItsPicture)
{
    const List<List<Thing>> groups = All();
    if (ArePicturesWanted()) Show(groups);
    for (const List<Thing>& group : groups) {
        ASSERT_FALSE(group.empty());
        std::map<std::vector<uint32_t>, std::string> known;
        for (const Thing& thing : group) {
            const Ptr<Sprite> sprite = PictureOf(thing);
            ASSERT_TRUE(sprite) << thing.name;
            EXPECT_NE(sprite->GetTexture(), Texture::Missing()) << thing.name;
            const auto [other, isNew] = known.emplace(sprite->GetTexture()->GetPixels(), thing.name);
            EXPECT_TRUE(isNew) << thing.name << " looks like " << other->second;
        }
    }
}
