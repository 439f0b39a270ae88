#pragma once

#include "samples/App.h"
#include "samples/writer/Book.h"
#include "samples/writer/Pages.h"

// What the pages of "A year with the bees" share. They have the room from 40 to 440 across, and from 170 to 790 down.
namespace sample::beebook {

constexpr int Cream = argb(255, 249, 230); // the paper
constexpr int Wax = argb(255, 233, 168);
constexpr int Honey = argb(245, 176, 38);
constexpr int Bark = argb(84, 55, 24); // texts
constexpr int Leaf = argb(98, 158, 72);
constexpr int Petal = argb(232, 110, 140);
constexpr int Sky = argb(190, 226, 246);

Form page(const QString &title); // with the line "SAID" at its foot, for what its script has heard
Action &addButton(Form &page, const QString &name, const QString &title, const QRect &rect);

// The book with its page master. A test can make a book with a single page, and needs to turn none.
class BeesBook
{
public:
    BeesBook();
    void add(Form page, const QStringList &visit = {}); // a further page, and the steps of often-opened on it
    void addFile(const QString &name, const QByteArray &bytes) { m_files[name] = bytes; }
    App app() const;

private:
    Book m_book;
    QMap<QString, QByteArray> m_files;
    QStringList m_steps;
    bool m_hasPages = false;
};

} // namespace sample::beebook
