#pragma once

#include <QString>

// A message with a picture and a link that the user sends with the talk app: its service makes the message ready, and the
// app opens with it.
struct TalkMessage
{
    QString message;
    QString linkUrl;
    QString imageUrl;

    void send() const; // a failure is logged
};
