#include "widgets/list/search/Search.h"

#include "engine/data/sql/SqlText.h"
#include "engine/widget/MemberId.h"
#include "foundation/device/SystemLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "widgets/list/base/Browse.h"
#include "widgets/list/search/SearchAttrib.h"
#include "widgets/list/search/SearchCondition.h"
#include "widgets/list/search/SearchFilterView.h"

namespace {

constexpr double CaptionSize = 14;
constexpr QSizeF CaptionMargins(48, 26); // of both sides together

} // namespace

const ScriptMember<Search> Search::s_members[] = {
    // short number, id, read, write
    {1, MemberId::DataSource, &Search::get_FieldProperty, nullptr},
    {2, MemberId::Table, &Search::get_FieldProperty, nullptr},
    {3, MemberId::Field, &Search::get_FieldProperty, nullptr},
    {4, MemberId::FieldType, &Search::get_FieldProperty, nullptr},
    {5, MemberId::ColumnLabel, &Search::get_FieldProperty, nullptr},
    {6, MemberId::ColumnVariable, &Search::get_FieldProperty, &Search::set_NULL_EX},
    {8, MemberId::Hidden, &Search::get_GdiProperty, &Search::set_GdiProperty},
    {9, MemberId::Vanish, &Search::get_GdiProperty, &Search::set_GdiProperty},
    {10, MemberId::Disabled, &Search::get_GdiProperty, &Search::set_GdiProperty},
    {13, MemberId::VariableName, &Search::get_ListName, nullptr},
    {19, 486, &Search::get_Condition, &Search::set_Condition},
};

Search::Search() = default;

Search::~Search()
{
    if (m_searchFilterView)
        m_searchFilterView->dismiss();
}

void Search::initControl()
{
    auto *button = makeControl<plat::Button>(QRectF(), plat::Bundle::text("Search Condition"));
    if (!button)
        return;
    button->setBack(plat::Picture(plat::Bundle::image("search_atom"), 40));
    button->setInsets({0, 0, 12, 0}, {}); // the picture has an arrow there
    button->setBorder(1, plat::Colours::line);
    button->setCorner(6);
    button->setTitleColour(Qt::black);
    button->label().setFont(plat::systemFont(CaptionSize));
    button->onTap = [this](plat::Button &) { showSearchFilterView(); };
}

void Search::drawItem()
{
    See::drawItem();
    auto *button = control<plat::Button>();
    if (!button || !m_pAttrib)
        return;
    const QSizeF caption = plat::textSize(button->title(), button->label().font());
    button->setFrame({getRectangle().getRect().normalized().topLeft(), caption + CaptionMargins});
    button->takesTouches = !m_pAttrib->isDisabled();
}

ScriptResult Search::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult Search::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

void Search::showSearchFilterView()
{
    if (m_searchFilterView)
        m_searchFilterView->dismiss();
    if (const auto attrib = std::dynamic_pointer_cast<SearchAttrib>(m_pAttrib)) {
        m_searchFilterView = new SearchFilterView(*this, attrib);
        m_searchFilterView->showOnFormOf(*this);
    }
}

QRectF Search::getDialogViewDefaultRect()
{
    return SystemLib::getUIUserInterfaceIdiom() == 1 ? QRectF(0, 0, 414, 532) : QRectF(0, 0, 280, 320);
}

Browse *Search::targetList() const
{
    return findAtom<Browse>(getRefProperVar());
}

QString Search::getCondition() const
{
    auto *attrib = getAttrib<SearchAttrib>();
    const Browse *list = targetList();
    return attrib ? SearchCondition::getCondition(attrib->oaSearchRow(), list ? list->dataSource() : nullptr) : "";
}

ScriptResult Search::get_FieldProperty(int id, const CVarArrayX &args, VariantX &value)
{
    const auto *attrib = getAttrib<SearchAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    const int index = args[1].type() == VariantX::String ? attrib->getColIDFromName(args[1].toStringX())
                                                         : getRealIndex(args[1].toInt());
    if (index < 0 || index >= attrib->oaAttrib().getSize() || size_t(index) >= attrib->getColumnList().size())
        return ScriptResult::NoRecord;
    return Browse::getColumnProperty(*this, *attrib->getColumnList()[index], id, value);
}

ScriptResult Search::get_ListName(int, const CVarArrayX &args, VariantX &value)
{
    return get_RefProperty(MemberId::ReferenceVariable, args, value);
}

ScriptResult Search::get_Condition(int, const CVarArrayX &, VariantX &value)
{
    if (!getAttrib<SearchAttrib>())
        return ScriptResult::NoRecord;
    value.setValueWithString(unsealed(getCondition()));
    return ScriptResult::Done;
}

ScriptResult Search::set_Condition(int, const CVarArrayX &, const VariantX &)
{
    return ScriptResult::Done;
}
