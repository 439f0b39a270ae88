#pragma once

#include <QImage>
#include <QStringList>

#include <functional>

namespace plat {
class Controller;
class View;
} // namespace plat

// Asks the user for a picture. No call-back comes when they cancel.
namespace PictureChooser {

using Picked = std::function<void(const QImage &image, const QString &name)>;

// A sheet with the texts of these keys; `chosen` gets the position among them.
void menu(const QStringList &keys, plat::View *anchor, const std::function<void(int)> &chosen);
bool checkCamera(); // tells the user when there is none
void camera(const std::function<void(const QImage &)> &taken);
void library(plat::Controller &screen, const Picked &picked); // the crop screen follows, on top of `screen`

} // namespace PictureChooser
