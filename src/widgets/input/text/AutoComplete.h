#pragma once

#include "widgets/input/text/Input.h"

class SuggestionView;

// A text input that offers matching texts while the user types.
class AutoComplete : public Input
{
    STORED_CLASS(AutoComplete, Input)
public:
    ~AutoComplete() override;
    void initControl() override;

private:
    void loadTexts();
    void suggest();
    void hideTexts();
    void take(const QString &text);

    QStringList m_texts;
    QPointer<SuggestionView> m_pSuggestions; // belongs to the form's screen
};
