#pragma once
#include <string>

/// What pets are called: by the player, or by their skin in the player's language.
struct PetNames {
    static constexpr int nameSymbolCount = 11;  // the longest name

    /// A warning in the player's language, or an empty text when the name is acceptable.
    static std::string IsAppropriateName(const std::string& newName, const std::string& oldName, bool isTutorial);
    static std::string GivenName(const std::string& id, const std::string& skinID);
    /// The skin's name in the present language; may be empty.
    static std::string OfSkin(const std::string& skinID);
    /// False, with an error in the log, when the name cannot be used.
    static bool Store(const std::string& id, const std::string& newName);
    /// Removes the player's name: the pet is called after its skin again.
    static void Forget(const std::string& id);

private:
    static bool IsAnyTranslation(const std::string& name, const std::string& skinID);
};
