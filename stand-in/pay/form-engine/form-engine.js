/* Draws one of `formDefinitions`, checks the answers and gives them away. */
{
  let definition;
  const fieldOf = ({ name }) => document.querySelector(`[name="${name}"]`);
  const answerOf = (question) => {
    const field = fieldOf(question);
    if (question.kind === 'check') return field.checked;
    if (Array.isArray(question.kind)) return field.value;
    return field.value === '' ? null : Number(field.value);
  };

  function draw(question, value) {
    const component = document.createElement('div');
    component.className = 'fe-component';
    const label = document.createElement('label');
    const isList = Array.isArray(question.kind);
    const field = document.createElement(isList ? 'select' : 'input');
    field.name = question.name;
    if (isList) field.append(new Option('Choose one', ''), ...question.kind.map((choice) => new Option(choice)));
    if (question.kind === 'check') {
      field.type = 'checkbox';
      field.checked = value === true;
      label.append(field, question.label);
    } else {
      if (!isList) field.inputMode = 'decimal';
      field.value = value ?? '';
      label.append(question.label, field);
    }
    component.append(label);
    return component;
  }

  function wrongAnswers() {
    document.querySelectorAll('.fe-error').forEach((message) => message.remove());
    const wrong = definition.questions.filter((question) => {
      const answer = answerOf(question);
      return Number.isNaN(answer) || (question.required && (answer === null || answer === ''));
    });
    for (const question of wrong) {
      const message = Object.assign(document.createElement('div'), { className: 'fe-error' });
      message.textContent = 'Please check this answer.';
      fieldOf(question).closest('.fe-component').append(message);
    }
    return wrong.map(({ name }) => ({ field: name, message: 'Please check this answer.' }));
  }

  const operations = {
    init([container], { formPath }, prefillData, ready) {
      definition = window.formDefinitions.find((form) => form.formPath === formPath);
      if (!definition) throw new Error(`There is no form at ${formPath}`);
      const title = Object.assign(document.createElement('h1'), { textContent: definition.formName });
      const help = Object.assign(document.createElement('a'), { href: definition.instructions });
      help.textContent = 'Instructions';
      container.append(title, help, ...definition.questions.map((one) => draw(one, prefillData[one.name])));
      setTimeout(ready);
    },
    validate(_, done) {
      const wrong = wrongAnswers();
      done(wrong.length > 0 ? wrong : undefined);
    },
    getFormData: (_, done) => done(Object.fromEntries(definition.questions.map((one) => [one.name, answerOf(one)]))),
    getPreviewData: (_, done) =>
      done({
        title: definition.formName,
        perjuryStatement: definition.perjuryStatement,
        successMessage: `${definition.formName} was submitted.`,
      }),
  };
  window.$.operations.fe = function (name, ...parameters) {
    operations[name](this.elements, ...parameters);
  };
}
