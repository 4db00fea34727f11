#pragma once
// A full-screen advert for one of our other games, shown when no other advert is available. Each time it shows the next
// game of its list, except for the running one.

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
        std::string GetGameURL() const;  // empty when the game has no page
        void ActivateAd(bool verticalOrientation) const;
        void Deactivate() const;
    };

    /// Shows the next game. False when there is none.
    static bool Show();
    static bool IsShown();
    static Event<>& OnHide();

    void Hide();
    /// Opens the store page of the shown game.
    void GoToUrl();

    void OnFrame() override;

    // Set in the template.
    Ref<Button> closeAdButton;
    Ref<Label> timerText;
    float blockAdTimeMax = 6;  // seconds until it can be closed
    std::vector<Ads> ads;
    int index = -1;  // index of the entry that was shown last
    FIELDS(closeAdButton, timerText, blockAdTimeMax, ads, index)
    METHODS(Hide, GoToUrl)

private:
    void ShowNext();
    static bool IsUpright();

    float blockCloseWindowTimer = 0;
};

}  // namespace Corvale::Master
