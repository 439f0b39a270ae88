/*
 * Builds the form that edits one POST record, with number, title and formatted body each tied to a
 * column and the record buttons below.
 */
#include "samples/intranet/Post.h"

#include "samples/widgets/WebPages.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

using Record = InputScndAttrib;

Form post()
{
    Form form = titledForm("Post");
    form.versions["__DHtmlEdit"] = 101;
    form.data.tie(addField(form, "Number", "NO", {130, 90, 80, 50}),
                  {"POST", "NO", Record::Int, 4, Record::LoadField | Record::AutoLoad | Record::AutoIncrease});
    form.data.tie(addField(form, "Title", "TITLE", {130, 150, 330, 50}), {"POST", "TITLE", Record::Char, 60});
    auto &body = form.add<WebDHtmlEdit>("BODY", {20, 215, 440, 510});
    body.attrib.picturePath = "posts";
    form.data.tie(body, {"POST", "BODY", Record::Text, 1000});
    addRecordButtons(form, 745, "Delete this post?");
    return form;
}

} // namespace

void offerPost(App &app)
{
    // The board in News opens this form by the name Post, so its formName has to change along with
    // this one.
    app.offer("Post", post());
}

} // namespace sample
