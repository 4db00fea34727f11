/*
 * On being enabled, copies the character's id and class from the park's player to this figure's
 * clothes, if both exist, and outlines its models.
 */
#include "game/Park/PlayersDouble.h"

#include "game/Wardrobe/Looks/Outfit.h"

REGISTER(PlayersDouble)

void PlayersDouble::OnEnabled() {
    const Ref<IVisualDataProvider>& player = IVisualDataProvider::parkPlayer;
    const Ref<WardrobeVisual> clothes = Get<WardrobeVisual>();
    if (player && clothes) clothes->SetCharacter(player->CharacterId(), player->CharacterClass());
    GetEntity().VisitChildren<ModelRenderer>(true, [](ModelRenderer& part) { part.ShowOutline(Color()); });
}
