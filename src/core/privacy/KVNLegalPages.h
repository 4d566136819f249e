#pragma once

/// Opens the maker's legal documents in the browser.
class KVNLegalPages
{
public:
    static void ShowPrivacyPolicy();
    static void ShowTermsOfService();
};
