/*
 * Fills a page about one department from its row in the description tables: name, description and
 * picture, then an item for each step. The page removes the items of the department shown before
 * and makes new ones from a template; each item then fills itself from the same row.
 */
#include "game/hospital/screen/departments/department_extended_description_handler.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/assets/pictures.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"

namespace game {
namespace {

const Registered<DepartmentStepDescriptionHandler> registeredStep;
const Registered<DepartmentExtendedDescriptionHandler> registered;

}  // namespace

void DepartmentStepDescriptionHandler::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_stepNumber, _stepDesc, _stepImage));
}

void DepartmentStepDescriptionHandler::Init(int step, const DepartmentDescriptionEntriesData& departmentDesc) {
    // A negative step turns into a huge number here, so the single comparison below refuses it
    // too.
    const auto place = static_cast<std::size_t>(step);
    if (place >= departmentDesc.Stepdesckeys.size())
        return GameLog::LogError(
            "Given step if larger than the number of available steps in {0}, step: {1}, length: {2}",
            enumName(departmentDesc.DEPARTMENTTYPE), step, departmentDesc.Stepdesckeys.size());
    // Steps count from 0 in the tables and from 1 for the player, so step 0 shows as 1.
    _stepNumber->setText(std::to_string(step + 1));
    _stepDesc->setText(localised(departmentDesc.Stepdesckeys[place]));
    // There may be fewer pictures than texts; such a step keeps the picture of its template.
    if (place < departmentDesc.Stepimagename.size())
        showPicture(*_stepImage, {departmentDesc.Stepimagename[place], departmentDesc.Stepimagebundle});
}

void DepartmentExtendedDescriptionHandler::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_departmentName, _departmentDescription, _departmentPicture, _stepsContainer,
                                    _stepItemTemplate));
}

void DepartmentExtendedDescriptionHandler::Init(DepartmentType departmentType) {
    const auto row = DataManager::Instance()->DepartmentDescriptionsDataMap.get(departmentType);
    // Nothing has been touched yet, so an unknown type leaves the former page as it was.
    if (!row)
        return GameLog::LogError("Couldn't find a {0} for the given type: {1}", "DepartmentDescriptionEntriesData",
                                 enumName(departmentType));
    _departmentName->setText(localised(row->Departmentname));
    _departmentDescription->setText(localised(row->Departmentdescription));
    showPicture(*_departmentPicture, DataManager::Instance()->GetStoreOfferImagePathForDepartmentType(departmentType));
    for (const auto& former : _stepsContainer->children()) {
        // Switched off first, so that the old steps are out of sight even if their removal takes
        // effect later.
        former->setActive(false);
        former->destroy();
    }
    // `Stepcount` sets the number of items, while the texts are a list of their own; an item
    // beyond the end of that list logs an error and keeps the template's content.
    for (int step = 0; step < row->Stepcount; ++step)
        World::get()
            .instantiate(_stepItemTemplate, _stepsContainer.get())
            .require<DepartmentStepDescriptionHandler>()
            .Init(step, *row);
}

}  // namespace game
