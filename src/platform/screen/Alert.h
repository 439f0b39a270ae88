#pragma once

#include <QStringList>

#include <functional>

namespace plat {

class View;

// Alerts and sheets. Showing one returns at once; `answered` comes when it has gone.
// In a sheet the button with the text of the key "Cancel" stands apart, and a touch beside the sheet means it.
struct Alert
{
    QString title{}, text{};
    QStringList buttons{}; // in this order
    bool sheet = false;
    View *anchor = nullptr; // where a sheet points to on a tablet; an alert that waits below others goes with it
    bool asksText = false;  // does not show over a private screen
    QString hint{};
    std::function<void(int button, const QString &text)> answered{};
};

void show(const Alert &alert);
const Alert *shownAlert(); // the top one
// Answers as a tap on that button does. A null text: what is in the box. An alert without buttons has an answer 0.
void answer(int button, const QString &text = {});

} // namespace plat
