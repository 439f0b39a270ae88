#pragma once

#include "samples/writer/DataBinding.h"
#include "samples/writer/Frame.h"
#include "samples/writer/Gdi.h"
#include "samples/writer/Script.h"
#include "samples/writer/StructData.h"

namespace sample {

// A page with its widgets. The first page of a form is the form itself, each other one belongs to a tab view.
struct Page
{
    PageLook look;
    int tabNumber = -1;
    std::vector<std::shared_ptr<Widget>> widgets;

    void write(Archive &archive) const;
};

struct Sound
{
    int number = 0;
    QString name;
    QByteArray data;
};

// A form file. Add widgets, change what the parts hold, then take the file.
class Form
{
public:
    explicit Form(const QString &title = {});

    // A widget of the given kind; its record has the variable name, and the order number is also its script index.
    template <class Kind> Kind &add(const QString &name, const QRect &rect = {20, 20, 440, 60}, int page = 0)
    {
        auto widget = std::make_shared<Kind>();
        widget->record()->name = name;
        widget->rect = rect;
        add(widget, page);
        return *widget;
    }
    void add(const std::shared_ptr<Widget> &widget, int page = 0); // with the next order number
    QMap<QString, int> widgetIndexes() const;                      // script indexes by variable name
    Page &page(int index = 0) { return *m_pages[index]; }
    Page &addPage(); // a page of a tab view
    // Adds a page with its tab, and answers the page's number. The pages of one tab view come one after the other.
    template <class Tabs> int addPage(Tabs &tabs, const TabPage &tab)
    {
        tabs.attrib.pages.append(tab);
        addPage().look.size = tabs.rect.size();
        return int(m_pages.size()) - 1;
    }
    void fillScreen(); // takes the height of a long phone

    QByteArray content() const; // what the reader gets once the file is inflated
    QByteArray file() const;    // the ".QPM" file

    Versions versions = newestVersions();
    Frame frame;
    Registry registry;
    Identity identity;
    Gdi gdi; // key 0: a thin black pen, a white brush and a black font
    Processing processing;
    Script script;
    DataBinding data;
    QList<ServiceCall> serviceCalls;
    QStringList dataSources; // module keys
    QStringList styleSheets;
    std::vector<std::function<void(Archive &)>> animations; // each writes both type numbers and the record
    QList<Sound> sounds;
    bool isBookPage = false; // pages of books have no frame and no sounds, and are not compressed

private:
    void writeBody(Archive &archive, const ScriptTables &scriptTables) const;

    std::vector<std::unique_ptr<Page>> m_pages;
    int m_widgetCount = 0;
};

QByteArray gzip(const QByteArray &data);

} // namespace sample
