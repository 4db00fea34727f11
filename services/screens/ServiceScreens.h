#pragma once
// The screens of the test services: adverts, the banner, and the store's dialog. Each screen only shows the state of
// its service and passes taps on to it.

#include "engine/Prelude.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace Corvale {

/// A full-screen advert for an invented product.
class AdvertScreen final : public Component {
public:
    struct Advert {
        std::string picture, title, text;
        Color color;
        FIELDS(picture, title, text, color)
    };

    void OnEnabled() override;
    void OnFrame() override;
    void Close();

    // Set in the template.
    Ref<Image> background, picture;
    Ref<Label> title, text, countdown;
    Ref<Button> closeButton;
    std::vector<Advert> adverts;  // shown in turn
    FIELDS(background, picture, title, text, countdown, closeButton, adverts)
    METHODS(Close)

private:
    static inline size_t shown = 0;
};

/// The store's dialog, which asks whether to buy something. It uses play money only.
class StoreDialog final : public Component {
public:
    void OnEnabled() override;
    void Buy();
    void Cancel();

    // Set in the template.
    Ref<Entity> title;
    Ref<Label> text;
    Ref<Button> buyButton;
    FIELDS(title, text, buyButton)
    METHODS(Buy, Cancel)
};

/// Shows each screen while its service needs it.
class ServiceScreens final : public Component {
public:
    void OnFrame() override;

    // Set in the template; all start inactive.
    Ref<Entity> advert, banner, storeDialog;
    Ref<Image> strip;  // the banner's own place
    FIELDS(advert, banner, storeDialog, strip)

private:
    void PlaceBanner() const;
};

}  // namespace Corvale
