#pragma once

#include <string>

/// The phone that the game believes to run on: what it is and what it has been told from outside. The classes beside
/// this one answer from here; the command line and tests change it.
struct Phone
{
    static Phone& instance();

    int platformLevel = 34;

    /// The link that opened the game or brought it back.
    std::string launchLink;
    /// What the notification carried that opened the game, JSON.
    std::string notificationPayload;
    /// Two letters, "AT"; empty when nobody knows.
    std::string country = CountryOfSystem();
    /// As the system writes it, "de" or "pt_BR".
    std::string language = LanguageOfSystem();

private:
    static std::string CountryOfSystem();
    static std::string LanguageOfSystem();
};
