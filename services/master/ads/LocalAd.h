#pragma once
// The house ad: a screen that shows our other games when there is no advert to show. It goes through
// its list in turn and passes over the game that is running.

#include "engine/Prelude.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace Corvale::Master {

class LocalAd final : public Component {
public:
    /// One advertised game, with a ready layout for each way to hold a phone.
    struct Ads {
        Ref<Entity> horizontalObj;
        Ref<Entity> verticalObj;
        std::string applicationIdentifier;
        std::string marketGameName;
        std::string marketGameId;
        FIELDS(horizontalObj, verticalObj, applicationIdentifier, marketGameName, marketGameId)

        bool CompareID(const std::string& id) const {
            return id == applicationIdentifier || id == marketGameName || id == marketGameId;
        }
        std::string GetGameURL() const;  // empty when there is no such page
        void ActivateAd(bool verticalOrientation) const;
        void Deactivate() const;
    };

    /// Shows the next entry. False, and nothing is changed, when there is none.
    static bool Show();
    static bool IsShown();
    static Event<>& OnHide();

    void Hide();
    /// The store page of the game on screen.
    void GoToUrl();

    void OnFrame() override;

    // Set in the template.
    Ref<Button> closeAdButton;
    Ref<Label> timerText;
    float blockAdTimeMax = 6;  // seconds until it can be closed
    std::vector<Ads> ads;
    int index = -1;  // of the entry shown last
    FIELDS(closeAdButton, timerText, blockAdTimeMax, ads, index)
    METHODS(Hide, GoToUrl)

private:
    void ShowNext();
    static bool IsUpright();

    float blockCloseWindowTimer = 0;
};

}  // namespace Corvale::Master
