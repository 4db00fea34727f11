#include <gtest/gtest.h>

#include "game/Menus/CrossPromoMenus.h"
#include "game/Views/UIManager.h"
#include "tests/game/GameWorld.h"

using Game::Scripts::Menus::CrossPromoScroll::CrossPromoMenu;

TEST(CrossPromoMenu, CardsShareTheScreenWithAMarginAndNeverGrow) {
    GameWorld world(R"({"entities": [
        {"name": "UI", "components": [{"type": "UIManager", "m_Root": "Views"}]},
        {"name": "Views", "children": [{"name": "Menu", "active": false, "components": [{"type": "Element"}, {"type": "CrossPromoMenu", "image": "./Drawn", "parent": "./Cards",
            "promos": [{"card": "./Cards/First", "image": "boat"}, {"card": "./Cards/Second", "image": "boat"}]}], "children": [
            {"name": "Drawn", "components": [{"type": "Element"}, {"type": "Image"}]},
            {"name": "Cards", "components": [{"type": "Element"}], "children": [
                {"name": "First", "components": [{"type": "Element"}]}, {"name": "Second", "components": [{"type": "Element"}]}]}]}]}]})");
    const Ref<UIManager> views = UIManager::Instance();
    const Ref<CrossPromoMenu> menu = world.Find<CrossPromoMenu>("Menu");
    // clang-format off
    struct Row { const char* name; float width, scale; };
    const Row rows[] = {
        {"just enough room", 1188, 1},
        {"a narrow screen",  900,  700.0f / 988},
        {"a wide one",       1600, 1},
    };
    // clang-format on
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        menu->parent->SetSize({row.width, 500});
        views->Show<CrossPromoMenu>();
        for (const char* card : {"First", "Second"})
            EXPECT_NEAR(world.Find(card)->LocalScale().x, row.scale, 1e-4f) << card;
        EXPECT_EQ(menu->image->picture, "boat");
        views->Hide<CrossPromoMenu>();
    }
}
