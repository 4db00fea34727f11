#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Button.h"
#include "engine/ui/Element.h"

/// A frame of the game behind the banner advert, with a button. It does not close the banner:
/// it asks whether the player would like to be rid of all adverts. Stands on an entity that stays on.
class BannerBG final : public Component {
public:
    void OnBannerState(bool state);
    void SetEnableButtonClose(bool value);
    Event<> OnTryClose;

    void OnStart() override;

    // Set in the scene; in units.
    float width = 320;
    float heightAdded = 200;  // hangs below the screen's edge
    Ref<Element> bannerBG;    // its pivot in the middle of its upper edge
    Ref<Button> buttonClose;
    FIELDS(width, heightAdded, bannerBG, buttonClose)
    void Check(ContentCheck& check) const override;

private:
    void Tapped() { OnTryClose(); }
    void ViewsChanged();
    void RefreshButton();
    bool isEnableButtonClose = false;
};
