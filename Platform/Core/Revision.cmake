# Writes the revision of the working directory to the file `header`; outside a repository it is empty. This runs at every
# build, and touches the file only when it has something new to say.

function(ask_git result)
    execute_process(COMMAND git --no-optional-locks ${ARGN}
        OUTPUT_VARIABLE output OUTPUT_STRIP_TRAILING_WHITESPACE ERROR_QUIET)
    set(${result} "${output}" PARENT_SCOPE)
endfunction()
ask_git(build rev-list --count HEAD)
ask_git(commit rev-parse --short HEAD)
ask_git(changes status --porcelain)
if(changes)
    string(APPEND commit "+")
endif()

file(CONFIGURE OUTPUT ${header} CONTENT [[
#define BUNDLE_BUILD "@build@"
#define BUNDLE_COMMIT "@commit@"
]] @ONLY)
