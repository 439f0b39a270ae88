#include "engine/document/MenuItemX.h"
#include "engine/document/XmlMenuItem.h"
#include "foundation/CArchiveX.h"
#include "foundation/RuntimeClasses.h"
#include "samples/Form.h"
#include "samples/Menu.h"
#include "support/Fuzzer.h"
#include "widgets/container/ContainerClasses.h"
#include "widgets/input/InputClasses.h"
#include "widgets/shape/ShapeClasses.h"

// Reads damaged objects of all classes, menus and XML menus. The first byte says which.
namespace {

enum Kind : char { Objects = 'o', Menu = 'm', XmlMenu = 'x' };

QByteArrayList seeds()
{
    QByteArrayList all;
    for (int id = 0; id < RuntimeClasses::getCount(); ++id) {
        if (const std::shared_ptr<sample::Widget> widget = sample::makeWidget(id)) {
            sample::Archive bytes;
            bytes.object(widget).object(widget);
            all << Objects + bytes.file();
        }
    }
    sample::Archive values;
    values.values({true, 1, 2.5, QStringLiteral("text"), QDate(2024, 5, 15), QRect(1, 2, 3, 4), QByteArray("image"),
                   QVariant::fromValue(sample::Font()), QVariant::fromValue(sample::BrowseCondition()),
                   QVariant::fromValue(sample::TabPage())});
    all << Objects + values.file();
    sample::Menu menu;
    menu.root.items = {{.title = "Orders", .form = "Orders.QPM"}, {.title = "More", .items = {{.title = "Last"}}}};
    all << Menu + menu.file();
    all << XmlMenu + QByteArray("<MenuData><MenuGroup><MenuItem><Label>A</Label><Key>k</Key><MenuGroup><MenuItem>"
                                "<Label>B</Label></MenuItem></MenuGroup></MenuItem></MenuGroup></MenuData>");
    return all;
}

void walk(const TreeNodeList &nodes)
{
    for (const auto &node : nodes) {
        node->getTitle();
        walk(node->getChildNodeList());
    }
}

} // namespace

extern "C" int LLVMFuzzerInitialize(int *argc, char ***argv)
{
    registerContainerClasses();
    registerInputClasses();
    registerShapeClasses();
    Fuzzer::start(*argc, *argv, seeds);
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const unsigned char *data, std::size_t size)
{
    if (size == 0)
        return 0;
    const QByteArray bytes(reinterpret_cast<const char *>(data) + 1, qsizetype(size) - 1);
    if (data[0] == XmlMenu) {
        walk(XmlMenuItem::read(QString::fromUtf8(bytes)));
        return 0;
    }
    CArchiveX archive(bytes);
    archive.serializeVersionMap();
    if (data[0] == Menu) {
        MenuItemX menu;
        menu.serialize(archive);
        walk(menu.getChildNodeList());
        return 0;
    }
    std::vector<QVariant> objects;
    while (!archive.atEnd() && objects.size() < 100)
        objects.push_back(objects.size() % 2 ? archive.toObject() : archive.readObject());
    return 0;
}
